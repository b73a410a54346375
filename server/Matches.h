#pragma once
#include "server/Request.h"
#include <optional>
#include <string>
#include <string_view>

struct Services;

// The records of matches: who hosts and plays them, how they stand, how they ended.
class Matches {
public:
    explicit Matches(Services& services);

    std::string OpenMatchOf(int64_t account); // that others could join; empty without one
    bool IsOpen(const std::string& key);
    // What was told in the room: a list as text.
    void NoteEvent(std::string_view key, int64_t account, int code, const std::string& content);
    void AddTo(Json& userData, int64_t account);

private:
    // As the game numbers them.
    enum Type { SinglePlayer = 1, PassAndPlay = 2, Friends = 3, Strangers = 4, Automatch = 5 };

    Json Create(Request& request);
    Json Join(Request& request);
    Json Start(Request& request);
    Json Update(Request& request);
    Json Leave(Request& request);
    void CountLeaving(const Json& match, int64_t account);
    std::optional<double> CostOfLeaving(const std::string& key, int64_t account); // in rating; none who stayed
    Json End(Request& request);
    Json TakeControl(Request& request);
    Json Status(Request& request);
    Json Report(Request& request);
    void ForgetOldOnes(); // once a day
    Json Find(const std::string& key);
    bool IsHost(const Json& match, const Request& request);
    bool TakesPart(const Json& match, const Request& request);
    bool TakeOver(const Json& match, const Request& request); // the record, if the caller leads the room
    bool IsAwaited(const Json& match);
    void CheckBan(const Request& request, int banned, int suspended);
    Json ChatMessages();
    Json Unlisted(int64_t account);

    Services& _services;
    int64_t _forgot = 0; // when
};
