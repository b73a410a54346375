#pragma once
#include "engine/base/Json.h"
#include "server/Request.h"
#include <string>

struct Services;

// Who plays: accounts, the sessions by which games are recognised, and what a game learns about its own player.
class Accounts {
public:
    explicit Accounts(Services& services);

    void Recognise(Request& request);                               // by its session and device
    void CheckMay(const Request& request, Operations::Needs needs); // throws the refusal

    Json UserData(const Request& request); // the answer of all calls that change who plays
    // What others see of a player.
    Json Record(int64_t account);

    struct Device {
        int64_t account = 0;
        std::string id;
    };
    Device Whose(const std::string& session); // account 0 when it is nobody's

private:
    Json Start(Request& request);
    Json CreateFast(Request& request);
    int64_t Create(int age, const Request& request);
    std::string FreeRef();

    Services& _all;
    Database& _books;
    std::string _secret; // of the digests of addresses
};
