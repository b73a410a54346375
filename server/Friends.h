#pragma once
#include "server/Request.h"
#include <string>

struct Services;

// Who is friends with whom, who would like to be, and who is invited to which match.
class Friends {
public:
    explicit Friends(Services& services);

    void Join(int64_t one, int64_t other);
    void Ask(int64_t from, int64_t to);
    bool AreFriends(int64_t one, int64_t other);
    std::string Online(int64_t account); // the friends who are, in one text

private:
    Json Add(Request& request);
    Json Remove(Request& request);
    Json List(Request& request);
    Json Requests(Request& request);
    Json Invite(Request& request);
    Json Invitations(Request& request);
    Json Decline(Request& request);
    bool HasAsked(int64_t from, int64_t to);
    int64_t CountFriends(int64_t account);
    bool IsSimilar(int64_t one, int64_t other); // in rating
    int64_t Setting(int64_t account, std::string_view name);

    Services& _services;
};
