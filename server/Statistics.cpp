/*
 * Counts finished matches, rates players against each other and answers requests about both. Count
 * adds a match to the account's record for its category and, unless the player's leaving was
 * counted before, goes on through CountMatch to the account's "Total" record and to
 * CheckMilestones, which hands out rewards. Ratings take a separate path: Rate and RateLeaving
 * both get their numbers from Changes and write them with ChangeRating into the accounts table.
 * Records are JSON text that is read, changed and written back whole, so two updates of one
 * account must not overlap.
 */
#include "server/Statistics.h"
#include "server/Services.h"
#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace {
constexpr const char* total = "Total";
constexpr double mostWon = 32; // by one match between two players
constexpr int secondsBetweenGains = 120;
constexpr int64_t mostPaidADay = 100; // matches: those on one device count as told
// Keys that Count simply adds up from match to match. Fastest, slowest and least values are kept
// apart from these, and for won matches only.
constexpr std::string_view sums[] = {"timePlayed", "rolled_1",       "rolled_2",    "rolled_3",       "rolled_4",
                                     "rolled_5",   "rolled_6",       "totalMoves",  "automatedMoves", "offlineMoves",
                                     "troopsLost", "troopsDefeated", "cardsEarned", "cardsTraded"};

// 0 stands for none yet.
void KeepLeast(Json& record, std::string_view key, int64_t value)
{
    // With 0 stored, a value of 90 becomes the record; then 70 replaces it, while a value of 0 or
    // less leaves it as it is.
    int64_t least = Whole(record[key]);
    record[key] = least <= 0 ? std::max<int64_t>(value, 0) : value <= 0 ? least : std::min(least, value);
}

void KeepMost(Json& record, std::string_view key, int64_t value)
{
    record[key] = std::max(Whole(record[key]), value);
}
} // namespace

Statistics::Statistics(Services& services) : _services(services)
{
    // The primary keys do work here: INSERT OR REPLACE relies on the first to overwrite a record,
    // and INSERT OR IGNORE on the second to tell a new milestone from one already reached.
    _services.books.DoScript(R"(
        CREATE TABLE IF NOT EXISTS statistics (
            account INTEGER NOT NULL, category TEXT NOT NULL, isScenario INTEGER NOT NULL, record TEXT NOT NULL,
            PRIMARY KEY (account, category, isScenario)
        ) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS milestones (
            account INTEGER NOT NULL, milestone INTEGER NOT NULL, PRIMARY KEY (account, milestone)
        ) WITHOUT ROWID;
    )");
    // The handlers hold the address of this object, so it must live as long as requests can come
    // in.
    _services.operations.Add("StatsUser", [this](Request& request) { return Of(request); });
    _services.operations.Add("StatsUserPosn", [this](Request& request) { return Position(request); });
    _services.operations.Add("StatsLeaderboard", [this](Request& request) { return Leaderboard(request); });
}

Json Statistics::Totals(int64_t account)
{
    // CountMatch writes this row with isScenario false, so the query leaves that part of the key
    // out. Without a row the caller gets an empty object to start from.
    Json row =
        _services.books.First("SELECT record FROM statistics WHERE account = ? AND category = ?", account, total);
    return row.IsNull() ? Json(Json::Object{}) : Json::Read(Text(row["record"]));
}

int64_t Statistics::Completed(int64_t account)
{
    return Whole(Totals(account)["gamesCompleted"]);
}

// A player who completes 105 matches in one day has 5 of them in gamesUnpaid, so 100 of that day
// remain here.
int64_t Statistics::Paid(int64_t account)
{
    const Json totals = Totals(account);
    return Whole(totals["gamesCompleted"]) - Whole(totals["gamesUnpaid"]);
}

void Statistics::Count(const Result& result, std::string_view category, bool isScenario)
{
    // A cost means that the player left early and RateLeaving has run. Such a result still adds
    // its counts below, but raises no gamesCompleted and skips CountMatch, so streaks, the daily
    // count and milestones don't see the match again.
    const bool isWon = result.place == 1, isNew = !result.cost;
    Json row =
        _services.books.First("SELECT record FROM statistics WHERE account = ? AND category = ? AND isScenario = ?",
                              result.account, category, isScenario);
    Json record = row.IsNull() ? Json(Json::Object{}) : Json::Read(Text(row["record"]));
    record["category"] = category;
    record["gamesCompleted"] = Whole(record["gamesCompleted"]) + isNew;
    record["gamesWon"] = Whole(record["gamesWon"]) + isWon;
    // Negative counts become 0, so a result can't lower a sum.
    auto count = [&](std::string_view key) { return std::max<int64_t>(Whole(result.counts[key]), 0); };
    for (std::string_view key : sums) record[key] = Whole(record[key]) + count(key);
    if (isWon) {
        KeepLeast(record, "fastestWinTime", count("timePlayed"));
        KeepLeast(record, "fastestWinMoves", count("totalMoves"));
        KeepMost(record, "slowestWinTime", count("timePlayed"));
        KeepMost(record, "slowestWinMoves", count("totalMoves"));
        KeepLeast(record, "leastTroopsLostWin", count("troopsLost"));
    }
    _services.books.Do("INSERT OR REPLACE INTO statistics VALUES (?, ?, ?, ?)", result.account, category, isScenario,
                       record);
    // In the totals all scenarios share one key, whatever their category.
    if (isNew) CountMatch(result.account, isScenario ? "Scenario" : category, isWon);
}

void Statistics::CountMatch(int64_t account, std::string_view kind, bool isWon)
{
    Json totals = Totals(account);
    totals["gamesCompleted"] = Whole(totals["gamesCompleted"]) + 1;
    totals["gamesWon"] = Whole(totals["gamesWon"]) + isWon;
    // One streak grows while the other falls to 0: after three wins, a loss turns 3 and 0 into 0
    // and 1.
    totals["winStreak"] = isWon ? Whole(totals["winStreak"]) + 1 : 0;
    totals["lossStreak"] = isWon ? 0 : Whole(totals["lossStreak"]) + 1;
    // Days are numbered by whole multiples of 86400 seconds, so a new one doesn't begin at the
    // player's local midnight.
    const int64_t today = Services::Now() / 86400;
    const int64_t ofToday = Whole(totals["lastDay"]) == today ? Whole(totals["gamesOfLastDay"]) + 1 : 1;
    totals["lastDay"] = today;
    totals["gamesOfLastDay"] = ofToday;
    // The comparison adds 0 or 1: the 100th match of a day is still paid, the 101st is the first
    // that isn't.
    totals["gamesUnpaid"] = Whole(totals["gamesUnpaid"]) + (ofToday > mostPaidADay);
    // Kinds lie beside the other counters in one object, so a milestone can name either in its
    // "counts".
    totals[kind] = Whole(totals[kind]) + 1;
    _services.books.Do("INSERT OR REPLACE INTO statistics VALUES (?, ?, ?, ?)", account, total, false, totals);
    // Runs after the totals are stored, so whatever reads them while rewards are given finds this
    // match included.
    CheckMilestones(account, totals);
}

void Statistics::CheckMilestones(int64_t account, const Json& totals)
{
    // Looks through all milestones after each new match, not just those passed by it. One whose
    // goal was passed long ago is therefore still given if it isn't in the table yet.
    for (const Json& milestone : _services.content["milestones"]["milestone"].Items()) {
        if (Whole(totals[Text(milestone["counts"])]) < Whole(milestone["reach"])) continue;
        _services.books.Do("INSERT OR IGNORE INTO milestones VALUES (?, ?)", account, milestone["id"]);
        // No changed row means that the account had this milestone before. The row goes in ahead
        // of the rewards, which keeps them to one time for each account.
        if (!_services.books.Changes()) continue;
        for (const Json& reward : milestone["rewards"].Items())
            _services.possessions.Reward(account, reward, Possessions::Source::Milestone, Whole(milestone["id"]));
    }
}

// Compares each player with each other one and adds up the differences between result and
// expectation. Two players with equal ratings expect 0.5 each, so the winner gets 32 * 0.5 = 16
// and the other loses 16. Nothing is written here.
std::vector<double> Statistics::Changes(const std::vector<Result>& results)
{
    std::vector<double> ratings, changes(results.size());
    for (const Result& result : results) {
        const Json row = _services.books.First("SELECT rating FROM accounts WHERE id = ?", result.account);
        // The stored rating of someone who left is already lower by the cost. Adding it back
        // compares them as they were before: 984 with a cost of 16 counts as 1000.
        ratings.push_back(row["rating"].To<double>().value_or(0) + result.cost.value_or(0));
    }
    // Shares the stake among the opponents, so that a large match moves a rating no further than a
    // small one: with four players each pair is about 32 / 3. The lower bound of 1 avoids a
    // division by zero for a single result.
    const double most = mostWon / std::max(1.0, double(results.size()) - 1);
    for (std::size_t i = 0; i < results.size(); ++i)
        for (std::size_t j = 0; j < results.size(); ++j) {
            if (i == j) continue;
            // A lead of 400 gives an expectation of 10/11: the favourite gains about 2.9 by
            // winning against one opponent and loses about 29.1 otherwise.
            const double expected = 1 / (1 + std::pow(10, (ratings[j] - ratings[i]) / 400));
            changes[i] += most * ((results[i].place < results[j].place) - expected);
        }
    return changes;
}

// Nobody wins every other second. Who left has paid before all places were known.
void Statistics::Rate(const std::vector<Result>& results)
{
    if (results.size() < 2) return;
    // All changes are worked out before the first is written, so nobody is rated against a rating
    // that this match has already moved.
    const std::vector<double> changes = Changes(results);
    for (std::size_t i = 0; i < results.size(); ++i) {
        const Result& result = results[i];
        double change = changes[i];
        // The limit is asked only for gains, so a loss doesn't use it up. A refused gain becomes
        // 0, but the match still counts as rated.
        if (change > 0 && !_services.limits.Allow(fmt::format("rating {}", result.account), 1, secondsBetweenGains))
            change = 0;
        // Gives back what leaving cost and puts the final change in its place: a cost of 16 and a
        // change of -10 add 6 now. The match was counted when the player left.
        ChangeRating(result.account, change + result.cost.value_or(0), !result.cost);
    }
}

double Statistics::RateLeaving(int64_t account, const std::vector<int64_t>& others)
{
    // Whoever leaves is placed behind all others, who share first place. Only the front change is
    // used, so how the others compare among themselves doesn't matter.
    std::vector<Result> results{{account, 2, {}}};
    for (int64_t other : others) results.push_back({other, 1, {}});
    const double change = Changes(results).front();
    ChangeRating(account, change, true);
    // Positive when rating was lost, as Result::cost expects it.
    return -change;
}

void Statistics::ChangeRating(int64_t account, double change, bool isNew)
{
    // The rating stops at 0, and isNew adds 1 or 0 to the number of rated matches.
    _services.books.Do("UPDATE accounts SET rating = MAX(0, rating + ?), ratedMatches = ratedMatches + ? WHERE id = ?",
                       change, isNew, account);
}

int64_t Statistics::PlaceOf(int64_t account)
{
    Json mine = _services.books.First("SELECT rating, ratedMatches FROM accounts WHERE id = ?", account);
    if (Whole(mine["ratedMatches"]) == 0) return 0;
    // Equal ratings are ordered by the lower id, just as in Leaderboard, so both give a player the
    // same place. With three accounts ahead, the place is 4.
    Json better = _services.books.First("SELECT COUNT(*) AS count FROM accounts WHERE ratedMatches > 0 AND "
                                        "(rating > ?1 OR (rating = ?1 AND id < ?2))",
                                        mine["rating"], account);
    return Whole(better["count"]) + 1;
}

Json Statistics::Of(Request& request)
{
    const int64_t account = _services.accounts.Named(request);
    Json reply = _services.accounts.Record(account);
    reply["points"] = reply["rank"];
    reply["posn"] = PlaceOf(account);
    Json totals = Totals(account);
    for (const char* key : {"winStreak", "lossStreak", "gamesCompleted", "gamesWon"}) reply[key] = Whole(totals[key]);
    // Also those never played: a game counts its next matches only in what it knows.
    for (std::string_view kind : kinds) reply["gametypes"][kind]["category"] = kind;
    reply["scenarios"][kinds[0]]["category"] = kinds[0];
    // Stored records replace the bare entries made above. The totals are left out because their
    // fields are already in the reply itself.
    for (const Json& row :
         _services.books.All("SELECT * FROM statistics WHERE account = ? AND category <> ?", account, total))
        reply[Whole(row["isScenario"]) ? "scenarios" : "gametypes"][Text(row["category"])] =
            Json::Read(Text(row["record"]));
    return reply;
}

Json Statistics::Position(Request& request)
{
    Json reply;
    // Without a "user" in the request, the place is that of whoever asks.
    reply["posn"] = PlaceOf(request.data.Find("user") ? request.Number("user") : request.account);
    return reply;
}

Json Statistics::Leaderboard(Request& request)
{
    const int64_t size = std::clamp<int64_t>(request.Number("perPage"), 1, 100);
    // Pages start at 1: page 3 with 20 a page skips 40 accounts, and its first place is 41.
    const int64_t before = (std::clamp<int64_t>(request.Number("page"), 1, 1000) - 1) * size;
    Json reply;
    reply["posn"] = PlaceOf(request.account);
    reply["results"] = Json::List{};
    int64_t place = before;
    for (const Json& row : _services.books.All("SELECT id FROM accounts WHERE ratedMatches > 0 "
                                               "ORDER BY rating DESC, id LIMIT ? OFFSET ?",
                                               size, before)) {
        Json record = _services.accounts.Record(Whole(row["id"]));
        record["points"] = record["rank"];
        record["posn"] = ++place;
        reply["results"].Add(record);
    }
    return reply;
}

void Statistics::AddTo(Json& data, int64_t account)
{
    // A negative setting leaves the number to the content.
    const int64_t needed = _services.requiredGames >= 0
                               ? _services.requiredGames
                               : Whole(_services.content["server"]["gamesRequiredForStrangers"]);
    // With 5 needed and 3 completed, 2 remain; beyond that it stays at 0.
    data["gamesRequiredForStrangers"] = std::max<int64_t>(0, needed - Completed(account));
    Json milestones = Json::Object{};
    for (const Json& written : _services.content["milestones"]["milestone"].Items()) {
        Json milestone;
        milestone["milestoneID"] = written["id"];
        milestone["milestoneName"] = written["name"];
        for (const char* key : {"title", "description", "banter"}) milestone["copy"][key] = written[key];
        // Grouped by the counter they watch, so several milestones on one counter end up in the
        // same list.
        milestones[Text(written["counts"])]["milestone"].Add(milestone);
    }
    data["userMilestones"] = milestones;
}
