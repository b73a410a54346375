#pragma once
#include "server/Request.h"
#include <cstdint>
#include <map>
#include <string>

struct Services;

// Players' names: a first and a last part from the content, and a number where both have a namesake. Nobody types them.
class Names {
public:
    explicit Names(Services& services);
    std::string Free(); // for a new account

private:
    struct Name {
        int64_t first = 0, last = 0, version = 0; // counted from 1; no number is version 0
        std::string text;
    };
    struct Reservation {
        int64_t account, until;
    };
    std::string Written(const Name& name); // empty when there is none
    Name Draw(int64_t account);
    bool IsFree(const std::string& name, int64_t account);
    Json Reserve(Request& request);
    Json Set(Request& request);

    Services& _services;
    std::map<std::string, Reservation> _reserved;
};
