/*
 * Runs the records of matches in-process and checks who may change one and what a match does to
 * the ratings. Each test builds a TestServices with a few accounts and swaps in lambdas such as
 * isHost or hasRoom for the answers a room would give. It then sends operations through
 * services.Ask, which returns a code and leaves the answer in services.reply. Their order matters,
 * since a later operation works on the record that earlier ones made.
 */
#include "TestServices.h"
#include <fmt/format.h>
#include <gtest/gtest.h>

// Only who leads a room has its record, and only what has begun can end.
TEST(MatchesTest, NobodyTakesTheRatingsOfOthers)
{
    TestServices services(3);
    // The lambda for isHost captures this by reference, so assigning row.host below changes who
    // leads the room without touching the record.
    int64_t host = 1;
    services.all.hasRoom = [](const std::string&) { return true; };
    services.all.isInRoom = [](const std::string&, int64_t player) { return player != 3; };
    services.all.isHost = [&](const std::string&, int64_t player) { return player == host; };
    constexpr int done = TestServices::done, notOpen = 665, wrongHost = 789;
    // The rows build on each other. Ending "lobby", which never started, leaves the rating at
    // 1000. In "match" player 2 is turned away while 1 leads; once 2 leads it takes the record
    // over, and from then on 1 is the wrong host.
    const struct {
        int64_t host, player;
        const char *operation, *room;
        int code;
        double rating; // of the first player, afterwards
    } rows[] = {
        {1, 3, "GameCreate", "lobby", notOpen, 1000}, {1, 1, "GameCreate", "lobby", done, 1000},
        {1, 1, "GameEnd", "lobby", done, 1000},       {1, 1, "GameCreate", "match", done, 1000},
        {1, 1, "GameStart", "match", done, 1000},     {1, 2, "GameTakeControl", "match", notOpen, 1000},
        {1, 2, "GameEnd", "match", wrongHost, 1000},  {2, 2, "GameTakeControl", "match", done, 1000},
        {2, 1, "GameEnd", "match", wrongHost, 1000},  {2, 2, "GameEnd", "match", done, 984},
    };
    for (const auto& row : rows) {
        host = row.host;
        // Player 2 comes first and player 1 second, so the one end that counts costs player 1
        // sixteen points: 1000 becomes 984.
        const Json data = Json::Object{{"key", row.room}, {"type", 5},       {"ranked", 1},    {"playerID_1", 2},
                                       {"position_1", 1}, {"playerID_2", 1}, {"position_2", 2}};
        EXPECT_EQ(services.Ask(row.player, row.operation, data), row.code) << row.operation << " by " << row.player;
        EXPECT_EQ(services.all.books.First("SELECT rating FROM accounts WHERE id = 1")["rating"].To<double>(),
                  row.rating)
            << row.operation << " by " << row.player;
    }
}

// Those who look for any match find each other, whoever came first and left again.
TEST(MatchesTest, AnAutomatchOutlivesItsFirstHost)
{
    TestServices services(3);
    int64_t host = 1;
    // Whoever has a number below the host's is out of the room: raising host to 2 takes player 1
    // away and leaves 2 and 3 in.
    services.all.isInRoom = [&](const std::string&, int64_t player) { return player >= host; };
    services.all.isHost = [&](const std::string&, int64_t player) { return player == host; };
    const Json match = Json::Object{{"key", "match"}, {"type", 5}};
    // The first element names std::pair to give the list its type, which can't be deduced from
    // bare braces.
    for (auto [player, operation] : {std::pair(1, "GameCreate"), {2, "GameJoin"}, {1, "GameLeave"}})
        EXPECT_EQ(services.Ask(player, operation, match), TestServices::done) << operation;
    // From here on player 2 starts, updates and ends a record that player 1 made, without a
    // GameTakeControl in between.
    host = 2;
    for (auto [player, operation] : {std::pair(3, "GameJoin"), {2, "GameStart"}, {2, "GameUpdate"}, {2, "GameEnd"}})
        EXPECT_EQ(services.Ask(player, operation, match), TestServices::done) << operation;
}

// At once, whether the match ends or not, and as the end has it. Who had no part in it loses nothing.
TEST(MatchesTest, WhoeverQuitsHasLostOnce)
{
    TestServices services(4);
    // The room says yes to everybody, even after GameLeave, so what changes below comes from the
    // record alone.
    services.all.isInRoom = services.all.isThere = [](const std::string&, int64_t) { return true; };
    services.all.isHost = [](const std::string&, int64_t player) { return player == 1; };
    const Json match =
        Json::Object{{"key", "match"},  {"type", 5},       {"ranked", 1},     {"playerID_1", 1}, {"position_1", 3},
                     {"playerID_2", 2}, {"position_2", 2}, {"playerID_3", 3}, {"position_3", 1}};
    // Player 2 leaves during the match and falls to 984 at once; leaving again takes no more.
    // GameEnd then has player 2 second of three, so the early loss gives way to the real result,
    // 1000, while player 1 falls to 984 and player 3 rises to 1016.
    const struct {
        int64_t player;
        const char* operation;
        int64_t matches, rating; // of this player, afterwards
    } rows[] = {
        {1, "GameCreate", 0, 1000}, {2, "GameJoin", 0, 1000},   {4, "GameJoin", 0, 1000},  {2, "GameLeave", 0, 1000},
        {1, "GameStart", 0, 1000},  {4, "GameLeave", 0, 1000},  {2, "GameLeave", 1, 984},  {2, "GameLeave", 1, 984},
        {1, "GameEnd", 1, 984},     {2, "GameStatus", 1, 1000}, {3, "GameLeave", 1, 1016},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(services.Ask(row.player, row.operation, match), TestServices::done);
        // The operation's own reply is overwritten here; what is read below belongs to StatsUser.
        services.Ask(row.player, "StatsUser", Json::Object{{"user", row.player}});
        EXPECT_EQ(Whole(services.reply["gamesCompleted"]), row.matches) << row.operation << " by " << row.player;
        EXPECT_EQ(Whole(services.reply["points"]), row.rating) << row.operation << " by " << row.player;
    }
}

TEST(MatchesTest, OnlyMatchesWithARecordAreWrittenDown)
{
    TestServices services(1);
    services.all.hasRoom = [](const std::string&) { return false; };
    services.Ask(1, "GameCreate", Json::Object{{"key", "match"}, {"type", 3}});
    // "nowhere" was never created and must leave no row. "match" has a record, so it counts even
    // though hasRoom denies the room.
    for (const char* room : {"nowhere", "match"}) services.all.matches.NoteEvent(room, 1, 0, "[]");
    for (int i = 0; i < 2000; ++i) services.all.matches.NoteEvent("match", 1, 0, fmt::format("[{}]", i));
    const Json::List events = services.all.books.All("SELECT game, content FROM events");
    // An ASSERT, because the lines below read events[0]. The 2001 events noted for "match" share
    // one row.
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["game"], Json("match"));
    EXPECT_NE(events[0]["content"], Json("[1999]")) << "so many can't be a match";
}

TEST(MatchesTest, WhoComesBackHearsTheLastMove)
{
    TestServices services(1);
    services.all.isHost = [](const std::string&, int64_t) { return true; };
    services.Ask(1, "GameCreate", Json::Object{{"key", "match"}, {"type", 3}});
    services.all.matches.NoteEvent("match", 1, 0, R"(["a second ago"])");
    const auto newest = [&] {
        services.Ask(1, "GameStatus", Json::Object{{"key", "match"}});
        return services.reply["gameData"]["update"];
    };
    EXPECT_EQ(newest(), Json(Json::List{"a second ago"}));
    // What lastTold returns goes before the event that was written down. Codes other than 0 get a
    // null Json.
    services.all.lastTold = [](const std::string&, int code) { return code == 0 ? Json(Json::List{"now"}) : Json(); };
    EXPECT_EQ(newest(), Json(Json::List{"now"}));
}

// Matches can be made up: whoever wins again at once gains nothing by it.
TEST(MatchesTest, NobodyWinsEveryOtherSecond)
{
    TestServices services(2);
    int begun = 0;
    services.all.isInRoom = services.all.isHost = [](const std::string&, int64_t) { return true; };
    // GameStart is sent twice for each match, but only one of the two may be announced: three
    // calls, not six.
    services.all.matchBegins = [&](const std::string&) { ++begun; };
    for (const char* key : {"one", "two", "three"}) {
        const Json data = Json::Object{{"key", key},      {"type", 5},       {"ranked", 1},    {"playerID_1", 1},
                                       {"position_1", 1}, {"playerID_2", 2}, {"position_2", 2}};
        for (const char* operation : {"GameCreate", "GameStart", "GameStart", "GameEnd"})
            EXPECT_EQ(services.Ask(1, operation, data), TestServices::done);
    }
    EXPECT_EQ(begun, 3);
    // Player 1 comes first three times, yet one win is paid: 1000 + 16.
    EXPECT_EQ(services.all.books.First("SELECT rating FROM accounts WHERE id = 1")["rating"], Json(1016.0));
}
