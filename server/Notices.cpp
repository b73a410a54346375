/*
 * Tells devices which of their lists have changed and serves notices, direct messages and news. A
 * change leaves a mark for every device with a session; Times shows the marks when the device
 * polls, and fetching the list removes that device's mark. Notices and messages are rows in the
 * books, while news posts come from the content and only their reading is stored. Who was online
 * at a device's last fetch of the friends is kept in memory alone.
 */
#include "server/Notices.h"
#include "data/TranslationData.h"
#include "server/Services.h"
#include <fmt/format.h>

namespace {
constexpr int alreadyRead = 2213, unknownError = 0;
constexpr int mostNotices = 50;
constexpr int64_t secondsKept = 30 * 86400;
} // namespace

Notices::Notices(Services& services) : _services(services)
{
    // A row in changes is a mark for one device and one list, not the change itself. The UNIQUE on
    // notices is what lets Tell replace an equal notice instead of adding a second.
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS changes (
            account INTEGER NOT NULL, device TEXT NOT NULL, list INTEGER NOT NULL, PRIMARY KEY (account, device, list)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS notices (
            id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL, type TEXT NOT NULL, sender INTEGER NOT NULL,
            game TEXT NOT NULL, time INTEGER NOT NULL, UNIQUE (account, type, sender, game)
        );
        CREATE TABLE IF NOT EXISTS messages (
            id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL, text TEXT NOT NULL, sender TEXT NOT NULL,
            time INTEGER NOT NULL, isRead INTEGER NOT NULL DEFAULT 0
        );
        CREATE INDEX IF NOT EXISTS messagesByAccount ON messages (account);
        CREATE TABLE IF NOT EXISTS newsRead (
            account INTEGER NOT NULL, post INTEGER NOT NULL, PRIMARY KEY (account, post)
        ) WITHOUT ROWID;
    )");
    Operations& operations = _services.operations;
    operations.Add("SessionUpdateTimes", [this](Request& request) { return Times(request); });
    operations.Add("SessionGetNotifications", [this](Request& request) { return All(request); });
    operations.Add("SessionReadMessage", [this](Request& request) { return ReadMessage(request); });
    operations.Add("NewsGet", [this](Request& request) { return News(request); });
    operations.Add("NewsRead", [this](Request& request) {
        // Only numbers of posts in the content are stored, so a request can't fill the table with
        // others.
        for (const Json& post : _services.content["news"]["post"].Items())
            if (post["id"] == Json(request.Number("id")))
                _services.books.Do("INSERT OR IGNORE INTO newsRead VALUES (?, ?)", request.account,
                                   request.Number("id"));
        return done;
    });
    operations.Add("NewsUrl", [](Request&) { return done; });
}

void Notices::Changed(int64_t account, List list)
{
    // Several changes before a fetch leave one mark. An account without a session gets none, as
    // there is no device to tell.
    _services.books.Do("INSERT OR IGNORE INTO changes SELECT account, device, ? FROM sessions WHERE account = ?",
                       int(list), account);
}

void Notices::Fetched(const Request& request, List list)
{
    // Looks before it deletes, so that a fetch without a mark writes nothing to the books.
    if (IsPending(request, list))
        _services.books.Do("DELETE FROM changes WHERE account = ? AND device = ? AND list = ?", request.account,
                           request.device, int(list));
    // Remembered as the state this device has seen, for Times to compare with.
    if (list == List::Friends) _friendsOnline[request.device] = _services.friends.Online(request.account);
}

bool Notices::IsPending(const Request& request, List list)
{
    return !_services.books
                .First("SELECT 1 FROM changes WHERE account = ? AND device = ? AND list = ?", request.account,
                       request.device, int(list))
                .IsNull();
}

// A change has the present second until the device has fetched the list: its clock may run ahead, or the fetch fail.
Json Notices::Times(Request& request)
{
    // 0 stands for no change.
    auto time = [&](List list) { return IsPending(request, list) ? request.time : 0; };
    Json reply;
    reply["notifications"] = time(List::Notices);
    reply["friendsChanged"] = time(List::Friends);
    reply["friendRequestsChanged"] = time(List::FriendRequests);
    // Who comes online leaves no mark in the books, so the friends online now are compared with
    // those at the last fetch. A device that hasn't fetched its friends since the server started
    // gets 0, and a difference is told until the next fetch.
    auto told = _friendsOnline.find(request.device);
    const bool isNews = told != _friendsOnline.end() && told->second != _services.friends.Online(request.account);
    reply["friendOnlineChanged"] = isNews ? request.time : 0;
    reply["invitesChanged"] = time(List::Invitations);
    reply["messages"] = time(List::Account);
    reply["pollInterval"] = Whole(_services.content["server"]["pollInterval"]);
    return reply;
}

void Notices::Tell(int64_t account, std::string_view type, int64_t from, const std::string& match)
{
    // An equal notice, with the same account, type, sender and match, is replaced. The new row
    // gets a higher id and a new time, so it moves to the top of the list in All.
    _services.books.Do("INSERT OR REPLACE INTO notices (account, type, sender, game, time) VALUES (?, ?, ?, ?, ?)",
                       account, type, from, match, Services::Now());
    Changed(account, List::Notices);
}

void Notices::TakeBack(int64_t account, std::string_view type, int64_t from, const std::string& match)
{
    _services.books.Do("DELETE FROM notices WHERE account = ? AND type = ? AND sender = ? AND game = ?", account, type,
                       from, match);
    // Devices are told only if there was a notice to delete.
    if (_services.books.Changes()) Changed(account, List::Notices);
}

Json Notices::All(Request& request)
{
    // The mark goes before the list is read, so a change marked later stays pending and leads to
    // another fetch.
    Fetched(request, List::Notices);
    Json reply;
    reply["results"] = Json::List{};
    for (const Json& row : _services.books.All("SELECT * FROM notices WHERE account = ? ORDER BY id DESC LIMIT ?",
                                               request.account, mostNotices)) {
        const std::string type = Text(row["type"]);
        const auto& texts = TranslationData::notification();
        Json notice;
        notice["ID"] = row["id"];
        notice["time"] = row["time"];
        notice["timeSince"] = request.time - Whole(row["time"]);
        // Every type but the two about friends gets the text of a game invitation, so a new type
        // needs its own case here.
        notice["message"] = type == "friend"         ? texts.pushNotification_friendInvite()->copy()
                            : type == "friendAccept" ? texts.pushNotification_friendAccept()->copy()
                                                     : texts.pushNotification_gameInvite()->copy();
        notice["type"] = type;
        notice["gameKey"] = row["game"];
        notice["fromUser"] = _services.accounts.QuotedRecord(Whole(row["sender"]));
        reply["results"].Add(notice);
    }
    return reply;
}

void Notices::Write(int64_t account, const std::string& text, const std::string& sender, int64_t time)
{
    _services.books.Do("INSERT INTO messages (account, text, sender, time) VALUES (?, ?, ?, ?)", account, text, sender,
                       time);
    // Messages travel with the account's data, hence the mark on that list; AddTo removes it.
    Changed(account, List::Account);
}

Json Notices::ReadMessage(Request& request)
{
    // The account stands in the condition, so somebody else's message is refused just like one
    // that doesn't exist. The update below can then go by the id alone.
    Json row = _services.books.First("SELECT isRead FROM messages WHERE id = ? AND account = ?", request.Number("id"),
                                     request.account);
    if (row.IsNull()) throw Refusal{unknownError};
    if (Whole(row["isRead"])) throw Refusal{alreadyRead};
    _services.books.Do("UPDATE messages SET isRead = 1 WHERE id = ?", request.Number("id"));
    return done;
}

Json Notices::News(Request& request)
{
    Json reply;
    reply["results"] = Json::List{};
    for (const Json& written : _services.content["news"]["post"].Items()) {
        // Posts dated ahead stay hidden until their time comes.
        if (Whole(written["dateUTC"]) > request.time) continue;
        // A copy, since viewed differs between players and the content is shared by all.
        Json post = written;
        post["viewed"] =
            _services.books
                    .First("SELECT 1 FROM newsRead WHERE account = ? AND post = ?", request.account, written["id"])
                    .IsNull()
                ? 0
                : 1;
        reply["results"].Add(post);
    }
    return reply;
}

void Notices::AddTo(Json& data, const Request& request)
{
    // Without an account there is no mark to remove.
    if (request.account) Fetched(request, List::Account);
    data["directMessages"] = Json::List{};
    // Those from long ago would stand before all news for ever.
    for (const Json& row :
         _services.books.All("SELECT * FROM messages WHERE account = ? AND (isRead = 0 OR time > ?) ORDER BY id",
                             request.account, request.time - secondsKept)) {
        Json message;
        message["id"] = row["id"];
        message["message"] = Content::InLanguage(Text(row["text"]));
        message["from"] = Content::InLanguage(Text(row["sender"]));
        message["read"] = Whole(row["isRead"]) == 1;
        message["time"] = row["time"];
        data["directMessages"].Add(message);
    }
    int unread = 0;
    bool isCritical = false;
    // Counts the published posts this account hasn't read. An alert among them makes the news
    // critical, and reading that post ends it.
    for (const Json& post : _services.content["news"]["post"].Items()) {
        if (Whole(post["dateUTC"]) > request.time) continue;
        if (!_services.books.First("SELECT 1 FROM newsRead WHERE account = ? AND post = ?", request.account, post["id"])
                 .IsNull())
            continue;
        ++unread;
        isCritical |= post["alert"] == Json(1);
    }
    data["newsUnread"] = unread;
    data["hasCriticalNews"] = isCritical ? 1 : 0;
}
