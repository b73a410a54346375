/*
 * Keeps database records of matches and answers the game's calls about them. Create writes a
 * record, Join adds players to it, Start replaces those with the final line-up, and Leave and End
 * pass results on to the statistics. Handlers read the record afresh from the key in the request,
 * while the live room, asked through the services, tells who leads it and who is present. Only the
 * account and device stored as host may end a match that has begun, so a new leader of the room
 * must take the record over first. Once the end time is set, nothing more is counted.
 */
#include "server/Matches.h"
#include "data/GameData.h"
#include "engine/base/SecureRandom.h"
#include "server/Services.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <fmt/format.h>
#include <set>

namespace {
constexpr int banned = 620, suspended = 622, joinerBanned = 672, joinerSuspended = 678;
constexpr int notOpen = 665, blocked = 1750, wrongHost = 789, playsTwice = 765, unknownError = 0;
constexpr std::size_t longestKey = 100, longestState = 64 << 10, longestReport = 1 << 20;
constexpr int seats = 6, onlineMatchesAnHour = 60, ownMatchesADay = 1000, eventsAMinute = 1200; // of one player
// The first bounds the life of a record, the second the age up to which a match is looked up as
// open or unlisted.
constexpr int64_t secondsKept = 30 * 86400, secondsOpen = 86400;

// "83", "83.5" or "1:23" in the forms of a clock.
int64_t Seconds(const Json& value)
{
    // Fractions round up, so 83.5 gives 84. Zero, negative and non-finite numbers give 0.
    if (auto number = value.To<double>())
        return std::isfinite(*number) && *number > 0 ? int64_t(std::ceil(*number)) : 0;
    int64_t seconds = 0, part = 0;
    // Each colon multiplies all that came before by 60: "1:02:03" goes 1 * 60 = 60, then (60 + 2)
    // * 60 = 3720, then + 3 = 3723. Other letters are skipped, and the cap on part keeps a long
    // run of digits from overflowing it.
    for (char letter : Text(value)) {
        if (letter >= '0' && letter <= '9') part = std::min<int64_t>(part * 10 + letter - '0', 1'000'000);
        if (letter == ':') seconds = (seconds + part) * 60, part = 0;
    }
    return std::min<int64_t>(seconds + part, 1'000'000'000);
}

std::string_view Category(int64_t type)
{
    // Types count from 1 and the array from 0, so type 3 takes kinds[2]. The clamp keeps the index
    // inside the array for any number.
    return Statistics::kinds[std::clamp<int64_t>(type, 1, 5) - 1];
}

bool IsState(const Json& told)
{
    // Measured as the text it would be written to, with the same bound that NoteEvent puts on what
    // it stores.
    return told.IsList() && told.Write().size() <= longestState;
}

Json CountsOf(const Json& data, int seat)
{
    Json counts;
    // The seat is the suffix of the field's name: seat 3 reads rolled_1_3, rolled_2_3 and so on.
    // The numbers are the caller's own, so each is held between 0 and a billion before it reaches
    // the statistics.
    for (const char* key :
         {"rolled_1", "rolled_2", "rolled_3", "rolled_4", "rolled_5", "rolled_6", "cardsEarned", "cardsTraded",
          "totalMoves", "automatedMoves", "offlineMoves", "troopsLost", "troopsDefeated"})
        counts[key] = std::clamp<int64_t>(Whole(data[fmt::format("{}_{}", key, seat)]), 0, 1'000'000'000);
    counts["timePlayed"] = Seconds(data[fmt::format("timePlayed_{}", seat)]);
    return counts;
}
} // namespace

Matches::Matches(Services& services) : _services(services)
{
    // Runs at every start, also on books that hold data already. Because of IF NOT EXISTS, a
    // column added here would not reach a table that exists. The other tables name a match by its
    // key without a foreign key, so deleting a match doesn't delete their rows.
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS matches (
            key TEXT PRIMARY KEY, type INTEGER NOT NULL, isScenario INTEGER NOT NULL, isRanked INTEGER NOT NULL,
            host INTEGER NOT NULL, hostDevice TEXT NOT NULL, shareKey TEXT NOT NULL, created INTEGER NOT NULL,
            started INTEGER NOT NULL DEFAULT 0, ended INTEGER NOT NULL DEFAULT 0, winner INTEGER NOT NULL DEFAULT 0,
            winnerName TEXT NOT NULL DEFAULT ''
        );
        CREATE INDEX IF NOT EXISTS matchesByHost ON matches (host, created);
        CREATE TABLE IF NOT EXISTS players (
            game TEXT NOT NULL, account INTEGER NOT NULL, PRIMARY KEY (game, account)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS leavers (
            game TEXT NOT NULL, account INTEGER NOT NULL, cost REAL NOT NULL, PRIMARY KEY (game, account)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS events (
            game TEXT NOT NULL, code INTEGER NOT NULL, content TEXT NOT NULL, PRIMARY KEY (game, code)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS blocked (
            account INTEGER NOT NULL, other INTEGER NOT NULL, PRIMARY KEY (account, other)
        ) WITHOUT ROWID;
    )");
    // Has to follow the script, since it deletes from the tables made there.
    ForgetOldOnes();

    // The handlers hold this, so the object must stay alive and in place for as long as operations
    // can call them.
    Operations& operations = _services.operations;
    operations.Add("GameCreate", [this](Request& request) { return Create(request); });
    operations.Add("GameJoin", [this](Request& request) { return Join(request); });
    operations.Add("GameStart", [this](Request& request) { return Start(request); });
    operations.Add("GameUpdate", [this](Request& request) { return Update(request); });
    operations.Add("GameLeave", [this](Request& request) { return Leave(request); });
    operations.Add("GameEnd", [this](Request& request) { return End(request); });
    operations.Add("GameTakeControl", [this](Request& request) { return TakeControl(request); });
    operations.Add("GameStatus", [this](Request& request) { return Status(request); });
    operations.Add("GameReport", [this](Request& request) { return Report(request); });
    operations.Add("GameList", [this](Request& request) {
        Json reply;
        reply["gamesUnlisted"] = Unlisted(request.account);
        return reply;
    });
    for (const char* name : {"GameAchievement", "GameInfo", "GameRemoveUser"})
        operations.Add(name, [](Request&) { return done; }, Operations::Needs::Nothing);
}

// Else the books of a server that runs for a year would hold little but these.
void Matches::ForgetOldOnes()
{
    // The distance counts both ways, so a clock set back by a day or more also leads to a
    // cleaning. _forgot begins at 0, which makes the constructor's call clean at once.
    const int64_t now = Services::Now(), old = now - secondsKept;
    if (std::abs(now - _forgot) < 86400) return;
    _forgot = now;
    // These tables go first: their old rows are found through the keys in matches, and with the
    // matches deleted nothing would lead to them any more.
    for (const char* table : {"players", "leavers", "events"})
        _services.books.Do(
            fmt::format("DELETE FROM {} WHERE game IN (SELECT key FROM matches WHERE created < ?)", table), old);
    _services.books.Do("DELETE FROM matches WHERE created < ?", old);
}

Json Matches::Find(const std::string& key)
{
    return _services.books.First("SELECT * FROM matches WHERE key = ?", key);
}

bool Matches::IsHost(const Json& match, const Request& request)
{
    // The device counts too: the same account on a second device isn't the host until TakeOver has
    // stored that device.
    return Whole(match["host"]) == request.account && Text(match["hostDevice"]) == request.device;
}

bool Matches::TakesPart(const Json& match, const Request& request)
{
    const std::string key = Text(match["key"]);
    // The host needs no row in players, and somebody in the room counts even without one, for
    // instance when Start has replaced the rows of the lobby.
    return Whole(match["host"]) == request.account ||
           !_services.books.First("SELECT 1 FROM players WHERE game = ? AND account = ?", key, request.account)
                .IsNull() ||
           _services.isInRoom(key, request.account);
}

void Matches::CheckBan(const Request& request, int bannedCode, int suspendedCode)
{
    // Creating and joining pass different codes for the same two kinds of ban.
    const Accounts::Ban ban = _services.accounts.BanOf(request.account);
    if (ban == Accounts::Ban::Banned) throw Refusal{bannedCode};
    if (ban == Accounts::Ban::Suspended) throw Refusal{suspendedCode};
}

Json Matches::ChatMessages()
{
    // The reply needs a list in either case, so content without one gives an empty list.
    const Json& messages = _services.content["chat"]["message"];
    return messages.IsList() ? messages : Json(Json::List{});
}

// The same record again is the same call, sent twice.
Json Matches::Create(Request& request)
{
    const std::string key = request.Words("key");
    const int64_t type = request.Number("type");
    if (key.empty() || key.size() > longestKey || type < SinglePlayer || type > Automatch) throw Refusal{unknownError};
    // Types above PassAndPlay are the online ones, here and in the checks below. A ban doesn't
    // stop matches on one's own device.
    if (type > PassAndPlay) CheckBan(request, banned, suspended);
    ForgetOldOnes();
    Json match = Find(key);
    if (match.IsNull()) {
        // A room may exist before its record. Then only the one who leads it may create the
        // record, or somebody else could become host of that match by naming its key.
        if (_services.hasRoom(key) && !_services.isHost(key, request.account)) throw Refusal{notOpen};
        const bool isOnline = type > PassAndPlay;
        // Online and own matches count under separate names, so many of one kind don't use up the
        // other. A call sent again for an existing record doesn't get here and costs nothing.
        if (!_services.limits.Allow(fmt::format("match {} {}", isOnline, request.account),
                                    isOnline ? onlineMatchesAnHour : ownMatchesADay, isOnline ? 3600 : 86400))
            throw Refusal{unknownError};
        std::string shareKey;
        std::array<uint8_t, 6> bytes;
        SecureRandom::Fill(bytes);
        // Six capital letters: a byte of 27 gives 27 % 26 = 1 and so 'B'.
        for (uint8_t byte : bytes) shareKey += char('A' + byte % 26);
        const bool isScenario = GameData::scenario().Contains(request.Words("gameConfig"));
        // The ranked flag is kept only for Strangers and Automatch; for the other types it is
        // stored as 0 whatever the request says.
        _services.books.Do("INSERT INTO matches (key, type, isScenario, isRanked, host, hostDevice, shareKey, created) "
                           "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                           key, type, isScenario, type >= Strangers && request.Number("ranked") == 1, request.account,
                           request.device, shareKey, Services::Now()); // old ones go, and this one may be told again
        // Read back so that the reply is built from the stored row, just as when the call comes
        // again.
        match = Find(key);
    } else if (Whole(match["host"]) != request.account) {
        throw Refusal{notOpen};
    }
    Json reply;
    reply["shareKey"] = match["shareKey"];
    reply["ip"] = _services.accounts.AddressDigest(request.address);
    reply["chatMessages"] = ChatMessages();
    return reply;
}

Json Matches::Join(Request& request)
{
    CheckBan(request, joinerBanned, joinerSuspended);
    const std::string key = request.Words("key");
    Json match = Find(key);
    // A started match is closed to newcomers, but those who take part may come back in.
    const bool isFree = !Whole(match["started"]) || TakesPart(match, request);
    if (match.IsNull() || Whole(match["type"]) <= PassAndPlay || Whole(match["ended"]) || !isFree)
        throw Refusal{notOpen};
    // A block works in both directions, whoever of the two set it. Only the host is compared, not
    // the others in the lobby.
    if (!_services.books
             .First("SELECT 1 FROM blocked WHERE (account = ?1 AND other = ?2) OR (account = ?2 AND other = ?1)",
                    match["host"], request.account)
             .IsNull())
        throw Refusal{blocked};
    // Joining again leaves the one row as it is.
    _services.books.Do("INSERT OR IGNORE INTO players VALUES (?, ?)", key, request.account);
    Json reply;
    reply["status"] = "OK";
    reply["chatMessages"] = ChatMessages();
    return reply;
}

// Without a record there is nothing to keep: its creation got lost, and the match goes on without.
Json Matches::Start(Request& request)
{
    const std::string key = request.Words("key");
    Json match = Find(key);
    if (match.IsNull()) return done;
    // TakeOver does more than test: when the caller leads the room, it stores them as host, and
    // the start goes on in the same call.
    if (!IsHost(match, request) && !TakeOver(match, request)) throw Refusal{wrongHost};
    std::set<int64_t> playing;
    for (int seat = 1; seat <= seats; ++seat)
        if (int64_t player = Whole(request.data[fmt::format("playerID_{}", seat)]); player > 0)
            if (!playing.insert(player).second && Whole(match["type"]) > PassAndPlay) throw Refusal{playsTwice};
    // The condition on started makes this the step that happens once. A repeated call changes no
    // row and returns below, before it could rewrite the players.
    _services.books.Do("UPDATE matches SET started = ? WHERE key = ? AND started = 0", request.time, key);
    if (!_services.books.Changes()) return done;
    _services.books.Do("DELETE FROM players WHERE game = ?", key); // who left the lobby, or wasn't ready
    // Selecting from accounts drops numbers that belong to no account.
    for (int64_t player : playing)
        _services.books.Do("INSERT INTO players SELECT ?, id FROM accounts WHERE id = ?", key, player);
    // Comes last, when the line-up is already in the books.
    _services.matchBegins(key);
    return done;
}

Json Matches::Update(Request& request)
{
    Json match = Find(request.Words("key"));
    // Nothing is stored here. The call tells a caller who is no longer host so, and passes without
    // a record.
    if (!match.IsNull() && !IsHost(match, request)) throw Refusal{wrongHost};
    return done;
}

Json Matches::Leave(Request& request)
{
    Json match = Find(request.Words("key"));
    if (match.IsNull() || Whole(match["ended"])) return done;
    // Before the start nobody loses by leaving. The host's leaving then closes the record unless
    // others still wait in it; a guest's leaving changes nothing here.
    if (Whole(match["started"]))
        CountLeaving(match, request.account);
    else if (IsHost(match, request) && !IsAwaited(match))
        _services.books.Do("UPDATE matches SET ended = ? WHERE key = ?", request.time, match["key"]);
    return done;
}

// Whoever quits while others may play on has lost, whether anybody ends the match or not. That end only adds what else
// it knows. In a room that is gone there was no match left to quit.
void Matches::CountLeaving(const Json& match, int64_t account)
{
    const std::string key = Text(match["key"]);
    if (Whole(match["type"]) <= PassAndPlay || !_services.isInRoom(key, account)) return;
    std::vector<int64_t> others;
    bool isPlaying = false;
    // Those who left earlier are filtered out, so a second call for the same account finds
    // isPlaying false and counts nothing. The others are only those present at this moment.
    for (const Json& row : _services.books.All("SELECT account FROM players WHERE game = ?1 AND account NOT IN "
                                               "(SELECT account FROM leavers WHERE game = ?1)",
                                               key)) {
        const int64_t player = Whole(row["account"]);
        if (player == account)
            isPlaying = true;
        else if (_services.isThere(key, player))
            others.push_back(player);
    }
    if (!isPlaying) return;
    const double cost = Whole(match["isRanked"]) ? _services.statistics.RateLeaving(account, others) : 0;
    // The row is written for unranked matches too, with cost 0: it is also the mark that this
    // player has left.
    _services.books.Do("INSERT INTO leavers VALUES (?, ?, ?)", key, account, cost);
    // Counted with place 6, the last one, and without numbers of dice or troops, which only the
    // end of the match brings.
    _services.statistics.Count({account, seats, {}}, Category(Whole(match["type"])), Whole(match["isScenario"]) == 1);
}

std::optional<double> Matches::CostOfLeaving(const std::string& key, int64_t account)
{
    const Json row = _services.books.First("SELECT cost FROM leavers WHERE game = ? AND account = ?", key, account);
    // A cost of 0 is still a value and means the player left; only a missing row gives none.
    return row["cost"].To<double>();
}

// By those who look for any match: they wait on when whoever came first turns away.
bool Matches::IsAwaited(const Json& match)
{
    if (Whole(match["type"]) != Automatch) return false;
    // The host is left out because it is the host who is leaving. A row in players isn't enough:
    // at least one of the others must still be in the room.
    const Json::List others =
        _services.books.All("SELECT account FROM players WHERE game = ? AND account <> ?", match["key"], match["host"]);
    return std::ranges::any_of(
        others, [&](const Json& row) { return _services.isInRoom(Text(match["key"]), Whole(row["account"])); });
}

Json Matches::TakeControl(Request& request)
{
    Json match = Find(request.Words("key"));
    if (match.IsNull() || !TakeOver(match, request)) throw Refusal{notOpen};
    return done;
}

// Whoever leads the room now goes on with the record.
bool Matches::TakeOver(const Json& match, const Request& request)
{
    const std::string key = Text(match["key"]);
    if (Whole(match["type"]) <= PassAndPlay || !_services.isHost(key, request.account)) return false;
    // Only the books change. The match passed in still names the old host, so a caller that needs
    // the new one has to read the record again.
    _services.books.Do("UPDATE matches SET host = ?, hostDevice = ? WHERE key = ?", request.account, request.device,
                       key);
    return true;
}

// Counts once. On one device as told, for the caller alone; online for all whom the relay saw there, if it has begun.
Json Matches::End(Request& request)
{
    const std::string key = request.Words("key");
    Json match = Find(key);
    // An ended match returns before anything is counted, which makes a repeated call harmless to
    // the statistics.
    if (match.IsNull() || Whole(match["ended"])) return done;
    // Unlike Start, this doesn't take the record over by itself. A new leader calls
    // GameTakeControl before.
    if (!IsHost(match, request)) throw Refusal{wrongHost};
    const int64_t type = Whole(match["type"]);
    const bool isOnline = type > PassAndPlay, hasBegun = Whole(match["started"]) > 0;
    int64_t winner = 0;
    std::string winnerName;
    std::vector<Statistics::Result> results;
    std::set<int64_t> counted;
    for (int seat = 1; seat <= seats; ++seat) {
        const int64_t player = Whole(request.data[fmt::format("playerID_{}", seat)]);
        // Place 0 means none was told, and the seat is left out of the results.
        int place = int(std::clamp<int64_t>(Whole(request.data[fmt::format("position_{}", seat)]), 0, seats));
        // Noted before the checks below, so that an AI player without an account can be the
        // winner, by name alone.
        if (place == 1) winner = player, winnerName = Text(request.data[fmt::format("playerName_{}", seat)]);
        const bool isThere = isOnline ? hasBegun && _services.isInRoom(key, player) : player == request.account;
        // The insertion stands last, so that only a seat that passes the other tests uses up its
        // player. With the same account at seats 1 and 3, both with a place, seat 1 counts and
        // seat 3 is skipped.
        if (player <= 0 || place == 0 || !isThere || !counted.insert(player).second) continue;
        const std::optional<double> cost = CostOfLeaving(key, player);
        // Moves the one who left from place 1 to 7, behind all six seats.
        if (cost && place == 1) place = seats + 1; // an AI player has won with what was left behind
        results.push_back({player, place, CountsOf(request.data, seat), cost});
    }
    // Each result is counted by itself, but the rating gets the whole list at once. Those who left
    // carry their cost in it.
    for (const Statistics::Result& result : results)
        _services.statistics.Count(result, Category(type), Whole(match["isScenario"]) == 1);
    if (Whole(match["isRanked"])) _services.statistics.Rate(results);
    _services.books.Do("UPDATE matches SET ended = ?, winner = ?, winnerName = ? WHERE key = ?", request.time, winner,
                       winnerName.substr(0, longestKey), key);
    return done;
}

Json Matches::Status(Request& request)
{
    Json match = Find(request.Words("key"));
    // For somebody who doesn't take part, the match looks as if there were no record.
    if (!match.IsNull() && !TakesPart(match, request)) match = {}; // a state tells what fog hides
    const bool hasStarted = Whole(match["started"]) > 0, hasEnded = Whole(match["ended"]) > 0;
    const std::string key = Text(match["key"]);
    Json reply;
    reply["started"] = hasStarted ? 1 : 0;
    reply["isInProgress"] = hasStarted && !hasEnded ? 1 : 0;
    reply["completed"] = hasEnded ? 1 : 0;
    reply["longAbsence"] = !hasEnded && !_services.hasRoom(key);
    Json winner = _services.books.First("SELECT name FROM accounts WHERE id = ?", match["winner"]);
    reply["winner"]["userID"] = Whole(match["winner"]);
    // The account's present name goes first; the stored one serves winners without an account.
    reply["winner"]["userDisplayName"] = winner.IsNull() ? Text(match["winnerName"]) : Text(winner["name"]);
    reply["chatMessages"] = ChatMessages();
    // The room's own latest state is preferred. Where that is no list or too long, the stored
    // event serves, and without one an empty list.
    auto told = [&](int code) { // by the second: who comes back alone plays on from there
        Json newest = _services.lastTold(key, code);
        if (IsState(newest)) return newest;
        Json row = _services.books.First("SELECT content FROM events WHERE game = ? AND code = ?", key, code);
        return row.IsNull() ? Json(Json::List{}) : Json::Read(Text(row["content"]));
    };
    reply["gameData"]["setup"] = told(1);
    reply["gameData"]["update"] = told(0);
    return reply;
}

void Matches::NoteEvent(std::string_view key, int64_t account, int code, const std::string& content)
{
    // Only the first letter is tested, not the whole text. What fails here or exceeds the limit is
    // dropped without an answer, and the event stored before stays.
    if (!content.starts_with('[') || content.size() > longestState) return;
    if (!_services.limits.Allow(fmt::format("event {}", account), eventsAMinute, 60)) return;
    // There is one row for each match and code, so the newest event replaces the last. Selecting
    // from matches stores nothing for a room without a record.
    _services.books.Do("INSERT OR REPLACE INTO events SELECT key, ?, ? FROM matches WHERE key = ?", code, content, key);
}

// Who reports somebody doesn't meet them again.
Json Matches::Report(Request& request)
{
    const int64_t other = request.Number("user");
    // Past 20 reports in an hour the caller still gets the usual answer, but nothing is blocked or
    // written.
    if (!_services.limits.Allow(fmt::format("report {}", request.account), 20, 3600)) return done;
    // The selection drops unknown accounts and the caller's own.
    _services.books.Do("INSERT OR IGNORE INTO blocked SELECT ?, id FROM accounts WHERE id = ? AND id <> ?",
                       request.account, other, request.account);
    _services.reports.Write(request, fmt::format("about player {} in {}", other, request.Words("key")),
                            request.data.Write(Json::Style::Indented).substr(0, longestReport));
    return done;
}

std::string Matches::OpenMatchOf(int64_t account)
{
    // Newest first, with the rowid deciding between matches of the same second. The record alone
    // doesn't prove that a match can be joined, so the room is asked as well, for five candidates
    // at most.
    for (const Json& row : _services.books.All(
             "SELECT key FROM matches WHERE ended = 0 AND started = 0 AND type > ?1 AND created > ?2 AND "
             "(host = ?3 OR key IN (SELECT game FROM players WHERE account = ?3)) ORDER BY created DESC, "
             "rowid DESC LIMIT 5",
             int(PassAndPlay), Services::Now() - secondsOpen, account))
        if (_services.hasRoom(Text(row["key"]))) return Text(row["key"]);
    return {};
}

bool Matches::IsOpen(const std::string& key)
{
    Json match = Find(key);
    // The room must exist too: a record can stay without an end when its room is gone.
    return !match.IsNull() && !Whole(match["started"]) && !Whole(match["ended"]) && _services.hasRoom(key);
}

// The open matches of those who don't want to play with this player, or with whom this player doesn't.
Json Matches::Unlisted(int64_t account)
{
    Json list = Json::List{};
    // UNION joins both directions of a block, and drops a host who stands in both. Started matches
    // are included, as only the end and the age are tested.
    for (const Json& row : _services.books.All(
             "SELECT key FROM matches WHERE ended = 0 AND created > ? AND host IN (SELECT other FROM blocked "
             "WHERE account = ? UNION SELECT account FROM blocked WHERE other = ?)",
             Services::Now() - secondsOpen, account, account))
        list.Add(row["key"]);
    return list;
}

void Matches::AddTo(Json& data, int64_t account)
{
    data["gamesUnlisted"] = Unlisted(account);
    // Lists only those whom this player blocked. Who blocked this player shows at most through the
    // unlisted matches.
    data["doNotPlayAgainst"] = Json::List{};
    for (const Json& row : _services.books.All("SELECT other FROM blocked WHERE account = ?", account))
        data["doNotPlayAgainst"].Add(row["other"]);
}
