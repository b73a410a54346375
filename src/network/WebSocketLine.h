#pragma once
#include "network/RelayLine.h"

// A line to the relay of the server in Config, encrypted unless that is on this machine. Runs on a thread of its own,
// so a long frame loses no line.
class WebSocketLine {
public:
    static std::unique_ptr<RelayLine> Open(RelayLine::Listener& listener);
};
