#pragma once
#include "engine/base/Json.h"
#include "server/Request.h"
#include <string>
#include <unordered_map>

struct Services;

// Who plays: accounts, the sessions by which games are recognised, and what a game learns about its own player.
class Accounts {
public:
    explicit Accounts(Services& services);

    void Recognise(Request& request); // by its session and device
    // Both throw the refusal.
    void CheckMaintenance();
    void CheckMay(const Request& request, Operations::Needs needs);

    Json UserData(const Request& request);     // the answer of all calls that change who plays
    Json Record(int64_t account);              // what others see of a player
    std::string QuotedRecord(int64_t account); // as text inside a text

    struct Device {
        int64_t account = 0;
        std::string id;
        eLanguage language = eLanguage::en;
    };
    Device Whose(const std::string& session); // account 0 when it is nobody's

    void SignIn(Request& request, int64_t account);
    void EndOtherSessions(int64_t account, const std::string& session);
    bool IsOnline(int64_t account);
    // By one of "user", "userref" and "username"; else refuses with the code that the game knows.
    int64_t Named(const Request& request);

    enum class Ban { None, Suspended, Banned };
    Ban BanOf(int64_t account);
    std::string AddressDigest(const std::string& address) const; // alike for all callers of one home

private:
    void AddOperations();
    Json Start(Request& request);
    Json CreateFast(Request& request);
    Json Logout(Request& request);
    Json Customise(Request& request);
    Json ChangeSettings(Request& request);
    int64_t Create(int age, const Request& request);
    Json LooksOfNewcomer();
    std::string FreeRef();
    void Seen(const Request& request);
    Json Verified(std::string_view ref);

    Services& _services;
    Database& _books;
    std::string _secret;                              // of the digests of addresses
    std::unordered_map<int64_t, int64_t> _lastOnline; // newer than the books
};
