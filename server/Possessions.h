#pragma once
#include "server/Request.h"
#include <string>
#include <string_view>

struct Services;

// What players own: gems and things. Rewards wait until the game has shown them.
class Possessions {
public:
    explicit Possessions(Services& services);

    bool Owns(int64_t account, std::string_view id);
    int64_t OwnedSince(int64_t account, std::string_view id); // 0 for what everybody has, -1 for what isn't owned
    int64_t Gems(int64_t account);
    void Pay(int64_t account, int64_t gems); // refuses when there are too few
    // A thing or an amount of gems: {"type", "reference"} or {"type", "amount"}.
    void Give(int64_t account, const Json& item);

    enum class Source { Operator = 3, Milestone = 4 };
    void Reward(int64_t account, const Json& item, Source source, int64_t reference);

    // "trades", "tradesToConfirm" and "gems": the answer of all that gives or takes.
    void AddTo(Json& reply, int64_t account);

private:
    Json Confirm(Request& request);
    bool IsGiven(std::string_view kind, std::string_view id); // to everybody

    Services& _services;
};
