/*
 * Keeps friendships, friend requests and invitations to matches in the books, and answers the
 * operations that games call for them. A friendship is stored as two rows, one in each direction,
 * so a question about one account needs only its own rows. A request waits in its table until the
 * receiver adds the sender in turn, which makes them friends. Changes to these lists are passed on
 * to the notices of the accounts concerned, and what isn't allowed is thrown as a Refusal with a
 * number.
 */
#include "server/Friends.h"
#include "core/settings/GameEnums.h"
#include "server/Services.h"
#include <cmath>
#include <fmt/format.h>

namespace {
constexpr int noMatch = 665, invitedAlready = 652, noInvitations = 654;
constexpr int askedThemselves = 1950, noRequests = 1951, noRequestsByRating = 1952;
constexpr int tooManyRequests = 1953, tooManyFriends = 1954, theyHaveTooMany = 1955;
constexpr int64_t mostFriends = 200, mostRequests = 100;
constexpr double similarRating = 100;
// A request that is older than 30 days no longer counts towards its sender's limit, but it stays
// in its table and can still be accepted.
constexpr int64_t secondsOfInvitation = 86400, secondsOfRequest = 30 * 86400;
enum FriendStatus { AlreadyFriends = 2, AlreadyRequested = 4, Confirmed = 6, Requested = 7 };
} // namespace

Friends::Friends(Services& services) : _services(services)
{
    // The keys over pairs let the INSERT OR IGNORE statements below skip what is there already.
    // The key of friendRequests begins with the receiver, so counting by sender has an index of
    // its own. In invitations, the UNIQUE rule allows one row for the same receiver, sender and
    // match.
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS friends (
            account INTEGER NOT NULL, friend INTEGER NOT NULL, PRIMARY KEY (account, friend)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS friendRequests (
            receiver INTEGER NOT NULL, sender INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (receiver, sender)
        ) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS friendRequestsBySender ON friendRequests (sender);
        CREATE TABLE IF NOT EXISTS invitations (
            id INTEGER PRIMARY KEY AUTOINCREMENT, receiver INTEGER NOT NULL, sender INTEGER NOT NULL, game TEXT NOT NULL,
            time INTEGER NOT NULL, isDeclined INTEGER NOT NULL DEFAULT 0, UNIQUE (receiver, sender, game)
        );
    )");
    Operations& operations = _services.operations;
    operations.Add("FriendsAdd", [this](Request& request) { return Add(request); });
    operations.Add("FriendsRemove", [this](Request& request) { return Remove(request); });
    operations.Add("FriendsList", [this](Request& request) { return List(request); });
    operations.Add("FriendsRequests", [this](Request& request) { return Requests(request); });
    operations.Add("FriendsUpdate", [](Request& request) {
        // Nobody here can check who is friends elsewhere.
        return Json(Json::Object{{"batch", request.Number("batch")}, {"added", 0}, {"deleted", 0}});
    });
    operations.Add("GameInvite", [this](Request& request) { return Invite(request); });
    operations.Add("GameGetInvites", [this](Request& request) { return Invitations(request); });
    operations.Add("GameInviteDecline", [this](Request& request) { return Decline(request); });
}

bool Friends::AreFriends(int64_t one, int64_t other)
{
    return !_services.books.First("SELECT 1 FROM friends WHERE account = ? AND friend = ?", one, other).IsNull();
}

bool Friends::HasAsked(int64_t from, int64_t to)
{
    return !_services.books.First("SELECT 1 FROM friendRequests WHERE receiver = ? AND sender = ?", to, from).IsNull();
}

int64_t Friends::CountFriends(int64_t account)
{
    return Whole(_services.books.First("SELECT COUNT(*) AS count FROM friends WHERE account = ?", account)["count"]);
}

// Gives 1 when the account, its settings or the name is missing, or when the value isn't a whole
// number.
int64_t Friends::Setting(int64_t account, std::string_view name)
{
    Json row = _services.books.First("SELECT settings FROM accounts WHERE id = ?", account);
    return Json::TryRead(Text(row["settings"])).value_or(Json())[name].To<int64_t>().value_or(1);
}

bool Friends::IsSimilar(int64_t one, int64_t other)
{
    // An account without a rating counts as 0. The limit itself is still similar: 1500 and 1600
    // are, 1500 and 1601 aren't.
    auto rating = [&](int64_t account) {
        return _services.books.First("SELECT rating FROM accounts WHERE id = ?", account)["rating"]
            .To<double>()
            .value_or(0);
    };
    return std::abs(rating(one) - rating(other)) <= similarRating;
}

// Each id is followed by a space, also the last: friends 7 and 12 give "7 12 ". With nobody online
// the text is empty.
std::string Friends::Online(int64_t account)
{
    std::string online;
    for (const Json& row : _services.books.All("SELECT friend FROM friends WHERE account = ?", account))
        if (_services.accounts.IsOnline(Whole(row["friend"]))) online += fmt::format("{} ", Whole(row["friend"]));
    return online;
}

// Makes two accounts friends whether or not one has asked the other. It checks no limits, so a
// caller that needs them has to do so first, as Add does. Calling it for two who are friends
// already adds no row.
void Friends::Join(int64_t one, int64_t other)
{
    _services.books.Do("INSERT OR IGNORE INTO friends VALUES (?1, ?2), (?2, ?1)", one, other);
    // Requests in both directions go, so that none is left waiting between friends.
    _services.books.Do(
        "DELETE FROM friendRequests WHERE (receiver = ?1 AND sender = ?2) OR (receiver = ?2 AND sender = ?1)", one,
        other);
    for (auto [mine, theirs] : {std::pair(one, other), std::pair(other, one)}) {
        _services.notices.TakeBack(mine, "friend", theirs);
        _services.notices.Changed(mine, Notices::List::Friends);
        _services.notices.Changed(mine, Notices::List::FriendRequests);
    }
}

// Stores the request without a look at settings, limits or an existing friendship; Add has checked
// these before. A repeated request keeps its first time, because the insert is ignored, but the
// receiver is still told.
void Friends::Ask(int64_t from, int64_t to)
{
    _services.books.Do("INSERT OR IGNORE INTO friendRequests VALUES (?, ?, ?)", to, from, Services::Now());
    _services.notices.Changed(to, Notices::List::FriendRequests);
    _services.notices.Tell(to, "friend", from);
}

// Either sends a request or accepts the one that the other has sent. The order of the checks
// matters: a request from the other side is accepted before their settings are read, so somebody
// who takes no requests can still be added by a person whom they asked.
Json Friends::Add(Request& request)
{
    const int64_t me = request.account, them = _services.accounts.Named(request);
    if (me == them) throw Refusal{askedThemselves};
    // The friendship is looked up when the answer is made. After Join it therefore reports status
    // 6 with inFriendsList 1, and after Ask status 7 with 0.
    auto answer = [&](FriendStatus status) {
        return Json(Json::Object{{"statusID", int(status)}, {"inFriendsList", AreFriends(me, them) ? 1 : 0}});
    };
    if (AreFriends(me, them)) return answer(AlreadyFriends);
    // Both sides are checked before a request is accepted too: at 199 friends one more fits, at
    // 200 it is refused.
    if (CountFriends(me) >= mostFriends) throw Refusal{tooManyFriends};
    if (CountFriends(them) >= mostFriends) throw Refusal{theyHaveTooMany};
    if (HasAsked(them, me)) {
        Join(me, them);
        _services.notices.Tell(them, "friendAccept", me);
        return answer(Confirmed);
    }
    if (HasAsked(me, them)) return answer(AlreadyRequested);
    auto allowed = FriendRequestSettingType(Setting(them, "userSettingsFriendRequests"));
    if (allowed == FriendRequestSettingType::Off) throw Refusal{noRequests};
    if (allowed == FriendRequestSettingType::SimilarRank && !IsSimilar(me, them)) throw Refusal{noRequestsByRating};
    // Whoever hasn't answered for so long won't any more.
    Json count = _services.books.First("SELECT COUNT(*) AS count FROM friendRequests WHERE sender = ? AND time > ?", me,
                                       Services::Now() - secondsOfRequest);
    // The rate limit is asked last, so attempts that were refused for another reason don't reach
    // it.
    if (Whole(count["count"]) >= mostRequests || !_services.limits.Allow(fmt::format("friends {}", me), 100, 86400))
        throw Refusal{tooManyRequests};
    Ask(me, them);
    return answer(Requested);
}

// Ends a friendship and also turns down a request that the other has sent. A request in the
// opposite direction, from the caller to them, stays. When there is nothing to remove, the reply
// is the same.
Json Friends::Remove(Request& request)
{
    const int64_t me = request.account, them = request.Number("user");
    _services.books.Do("DELETE FROM friends WHERE (account = ?1 AND friend = ?2) OR (account = ?2 AND friend = ?1)", me,
                       them);
    // Two rows go when they were friends, none otherwise, and only then do both lists count as
    // changed. The count belongs to the latest statement, so it is read before the next one runs.
    if (_services.books.Changes()) {
        _services.notices.Changed(me, Notices::List::Friends);
        _services.notices.Changed(them, Notices::List::Friends);
    }
    _services.books.Do("DELETE FROM friendRequests WHERE receiver = ? AND sender = ?", me, them);
    if (_services.books.Changes()) _services.notices.Changed(me, Notices::List::FriendRequests);
    _services.notices.TakeBack(me, "friend", them);
    return done;
}

Json Friends::List(Request& request)
{
    _services.notices.Fetched(request, Notices::List::Friends);
    Json reply;
    reply["results"] = Json::List{};
    for (const Json& row : _services.books.All("SELECT friend FROM friends WHERE account = ?", request.account))
        reply["results"].Add(_services.accounts.Record(Whole(row["friend"])));
    return reply;
}

Json Friends::Requests(Request& request)
{
    _services.notices.Fetched(request, Notices::List::FriendRequests);
    Json reply;
    reply["results"] = Json::List{};
    for (const Json& row : _services.books.All(
             "SELECT sender FROM friendRequests WHERE receiver = ? ORDER BY time DESC", request.account))
        reply["results"].Add(_services.accounts.Record(Whole(row["sender"])));
    return reply;
}

// To the match that the sender is about to play.
Json Friends::Invite(Request& request)
{
    const int64_t me = request.account, them = _services.accounts.Named(request);
    // The match comes from the server's own knowledge of the sender and not from the request, so
    // nobody can invite to a match that isn't theirs.
    const std::string match = _services.matches.OpenMatchOf(me);
    if (match.empty() || me == them) throw Refusal{noMatch};
    auto allowed = GameRequestSettingType(Setting(them, "userSettingsGameRequests"));
    const bool areFriends = AreFriends(me, them);
    // Off refuses friends as well. The third setting lets friends in whatever their rating, and
    // others only within 100 points. The rate limit stands last, so an invitation that the
    // settings refuse doesn't reach it.
    if (allowed == GameRequestSettingType::Off || (allowed == GameRequestSettingType::FriendsOnly && !areFriends) ||
        (allowed == GameRequestSettingType::FriendsAndSimilarRank && !areFriends && !IsSimilar(me, them)) ||
        !_services.limits.Allow(fmt::format("invitations {}", me), 100, 3600))
        throw Refusal{noInvitations};
    _services.books.Do("INSERT OR IGNORE INTO invitations (receiver, sender, game, time) VALUES (?, ?, ?, ?)", them, me,
                       match, request.time);
    // No changed row means that this sender has already invited this player to this match. That
    // includes an invitation that was declined, since its row is kept.
    if (!_services.books.Changes()) throw Refusal{invitedAlready};
    _services.notices.Changed(them, Notices::List::Invitations);
    _services.notices.Tell(them, "invite", me, match);
    return done;
}

Json Friends::Invitations(Request& request)
{
    _services.notices.Fetched(request, Notices::List::Invitations);
    Json reply;
    reply["results"] = Json::List{};
    for (const Json& row : _services.books.All(
             "SELECT * FROM invitations WHERE receiver = ? AND isDeclined = 0 AND time > ? ORDER BY id DESC",
             request.account, request.time - secondsOfInvitation)) {
        // Invitations to a match that is no longer open are left out of the reply, but their rows
        // remain.
        if (!_services.matches.IsOpen(Text(row["game"]))) continue;
        Json invitation;
        invitation["ID"] = row["id"];
        invitation["Key"] = row["game"];
        invitation["fromUser"] = _services.accounts.QuotedRecord(Whole(row["sender"]));
        reply["results"].Add(invitation);
    }
    return reply;
}

// Declines a match as a whole: if several players have invited the caller to it, the notices of
// all of them are taken back and all of their rows marked. The rows aren't deleted, because Invite
// relies on them to refuse the same invitation a second time.
Json Friends::Decline(Request& request)
{
    const std::string match = request.Words("key");
    for (const Json& row :
         _services.books.All("SELECT sender FROM invitations WHERE receiver = ? AND game = ?", request.account, match))
        _services.notices.TakeBack(request.account, "invite", Whole(row["sender"]), match);
    _services.books.Do("UPDATE invitations SET isDeclined = 1 WHERE receiver = ? AND game = ?", request.account, match);
    return done;
}
