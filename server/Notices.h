#pragma once
#include "server/Request.h"
#include <string>
#include <string_view>
#include <unordered_map>

struct Services;

// What is new for a player: which lists their games have to fetch again, short notices, direct messages, and the news.
class Notices {
public:
    explicit Notices(Services& services);

    enum class List { Notices = 1, Friends = 2, FriendRequests = 3, Invitations = 4, Account = 5 };
    void Changed(int64_t account, List list); // for each device, until it has fetched the list
    void Fetched(const Request& request, List list);

    // "friend", "friendAccept" or "invite"
    void Tell(int64_t account, std::string_view type, int64_t from, const std::string& match = {});
    void TakeBack(int64_t account, std::string_view type, int64_t from, const std::string& match = {});
    void Write(int64_t account, const std::string& text, const std::string& sender, int64_t time);

    void AddTo(Json& userData, const Request& request);

private:
    Json Times(Request& request);
    Json All(Request& request);
    Json ReadMessage(Request& request);
    Json News(Request& request);
    bool IsPending(const Request& request, List list);

    Services& _services;
    std::unordered_map<std::string, std::string> _friendsOnline; // by device, as last fetched
};
