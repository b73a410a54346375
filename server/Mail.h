#pragma once
#include "server/WorkThread.h"
#include <optional>
#include <string>

struct Services;

// Sends letters by the mail server that the content names. Without one they become files in outbox/.
class Mail {
public:
    explicit Mail(Services& services) : _services(services) {}
    // The letter's file when it became one.
    std::optional<std::string> Send(const std::string& to, const std::string& subject, const std::string& text);

private:
    Services& _services;
    WorkThread _thread;
};
