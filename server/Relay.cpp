#include "server/Relay.h"

struct Relay::Rooms {};

Relay::Relay(RelayHost& host) : _rooms(std::make_unique<Rooms>()), _host(host) {}
Relay::~Relay() = default;

void Relay::Restore(std::string_view, std::string_view) {}
void Relay::Opened(int line)
{
    _host.Close(line); // there are no rooms yet
}
void Relay::Received(int, std::string_view) {}
void Relay::Closed(int) {}
void Relay::Step(double) {}
bool Relay::IsInRoom(std::string_view, int64_t) const
{
    return false;
}
bool Relay::HasRoom(std::string_view) const
{
    return false;
}
