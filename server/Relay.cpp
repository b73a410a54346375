#include "server/Relay.h"

struct Relay::Rooms {};

Relay::Relay(RelayHost& host) : _rooms(std::make_unique<Rooms>()), _host(host) {}
Relay::~Relay() = default;
