/*
 * Tests the relay by playing both of its sides: the fixture is the RelayHost that the relay calls
 * back, and it also feeds in what the lines say as JSON text. Opened and a greeting bring a line
 * in, Received carries its messages, and the answers land in arrived, from which Last and Heard
 * read. The relay's clock is the number of seconds given to Step, so waits of minutes cost
 * nothing. Wishes to save or close are merely noted, and a test has to report Closed itself.
 */
#include "server/Relay.h"
#include "server/Room.h"
#include <chrono>
#include <deque>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Games that talk to a relay without a network. The session "7 tablet" is that of account 7 on the device "tablet".
class RelayTest : public testing::Test, public RelayHost {
protected:
    // Starts the clock at zero, from which the times in the tests count. It runs after
    // construction, when the containers that the callbacks write to exist.
    void SetUp() override { relay->Step(0); }
    // Answers at once, so a greeting is dealt with by the time Say returns. A session without a
    // space belongs to nobody and gives an empty optional.
    void FindPlayer(std::string session, std::function<void(std::optional<Player>)> then) override
    {
        const std::size_t space = session.find(' ');
        if (space == session.npos) return then({});
        then(Player{std::stoll(session), session.substr(space + 1)});
    }
    void Send(int line, std::string message) override { arrived[line].push_back(Json::Read(message)); }
    // The relay isn't told that the line has closed, so this list has the lines in the order in
    // which the relay gave them up.
    void Close(int line) override { closed.push_back(line); }
    // A later save replaces the former text of the same room; an empty text means that the room is
    // over.
    void SaveRoom(std::string_view name, std::string text) override { saved[std::string(name)] = std::move(text); }
    void SaveEvent(std::string_view, const Player& sender, int code, std::string content) override
    {
        events.push_back(sender.deviceId + " " + std::to_string(code) + " " + content);
    }

    void Say(int line, std::string_view message) { relay->Received(line, message); }
    // Lines are shown the rooms of their own version, so one that greets with another version sees
    // none of the rest.
    void Greet(int line, const std::string& session, const std::string& version = "Live")
    {
        relay->Opened(line);
        Say(line, R"({"do":"greet","session":")" + session + R"(","application":"a","version":")" + version + "\"}");
    }
    // Makes a room on line 1, and lets the others join it.
    std::string Meet(int lines)
    {
        // Everybody joins in turn, so line, account and member number are the same after Meet.
        for (int line = 1; line <= lines; ++line) Greet(line, std::to_string(line) + " device" + std::to_string(line));
        // emptyTime is in milliseconds: the room lives on for 300 seconds without players.
        // "secret" isn't among the listed properties, which the lobby test relies on.
        Say(1, R"({"do":"create","emptyTime":300000,"properties":{"mode":"others","secret":1},"listed":["mode"]})");
        const std::string room = Last(1, "joined")["room"].To<std::string>().value();
        for (int line = 2; line <= lines; ++line) Join(line, room);
        // Drops greetings and joins, so that tests see what happens afterwards. The room's name
        // has to be read before this.
        arrived.clear();
        return room;
    }
    void Join(int line, const std::string& room) { Say(line, R"({"do":"join","room":")" + room + "\"}"); }
    // Takes nothing away, so it has to come before Heard, which empties the line. If nothing fits,
    // the result is a null Json.
    Json Last(int line, std::string_view what)
    {
        Json last;
        for (const Json& message : arrived[line])
            if (message["do"] == Json(what)) last = message;
        return last;
    }
    // Each message as its "do", calls as their first argument.
    std::vector<std::string> Heard(int line)
    {
        // A call needs a string as its first argument here, otherwise value() throws.
        std::vector<std::string> heard;
        for (const Json& message : arrived[line])
            heard.push_back(message["do"] == Json("call") ? message["args"].Items().at(0).To<std::string>().value()
                                                          : *message["do"].As<std::string>());
        arrived[line].clear();
        return heard;
    }
    // The target decides who gets the call: 0, 1, 3 and 4 reach the others, 2 the host alone, and
    // 3 and 4 are also kept for those who join later.
    static std::string Call(int target, const std::string& argument)
    {
        return R"({"do":"call","view":1,"name":"RPC_Test","to":)" + std::to_string(target) + R"(,"args":[")" +
               argument + "\"]}";
    }

    // Held by pointer, so that a test can put a fresh relay in its place as if the server had
    // started again.
    std::unique_ptr<Relay> relay = std::make_unique<Relay>(*this);
    std::map<int, std::deque<Json>> arrived;
    std::map<std::string, std::string> saved;
    std::vector<std::string> events;
    std::vector<int> closed;
};
} // namespace

TEST_F(RelayTest, CallsReachWhomTheyAreMeantFor)
{
    const std::string room = Meet(3);
    // Sent by member 2. The host hears all five, member 3 misses the one for the host, and the
    // sender hears none.
    for (int target = 0; target <= 4; ++target) Say(2, Call(target, std::to_string(target)));
    Say(2, Call(5, "nobody"));
    Say(1, Call(2, "the host to itself"));
    EXPECT_THAT(Heard(1), ElementsAre("0", "1", "2", "3", "4"));
    EXPECT_THAT(Heard(2), IsEmpty());
    EXPECT_EQ(Last(3, "call")["from"], Json(2));
    EXPECT_EQ(Last(3, "call")["byHost"], Json(false));
    EXPECT_THAT(Heard(3), ElementsAre("0", "1", "3", "4"));

    // Kept ones come in their order to whoever comes later, also to whoever returns, and outlive their sender.
    Say(2, R"({"do":"leave"})");
    Heard(2);
    Greet(4, "4 device4");
    Heard(4);
    Join(4, room), Join(2, room);
    EXPECT_EQ(Last(4, "call")["kept"], Json(true));
    EXPECT_THAT(Heard(4), ElementsAre("joined", "3", "4", "came"));
    EXPECT_THAT(Heard(2), ElementsAre("joined", "3", "4"));
}

TEST_F(RelayTest, TheHostLeadsAndIsFollowedInOrder)
{
    Meet(4);
    Say(2, R"({"do":"set","open":false,"properties":{"mode":"friends"}})"); // is no host
    Say(2, R"({"do":"host","number":2})");
    EXPECT_THAT(Heard(3), IsEmpty());
    // Only part of this goes through: a maxPlayers of 99 and the list as a property are dropped,
    // while the null is passed on.
    Say(1, R"({"do":"set","open":false,"maxPlayers":99,"properties":{"mode":"friends","list":[1],"secret":null}})");
    EXPECT_EQ(Last(3, "set").Write(),
              R"({"open":false,"properties":{"mode":"friends","secret":null},"do":"set","from":1})");
    Say(1, R"({"do":"host","number":3})");
    EXPECT_EQ(Last(1, "host")["number"], Json(3));
    Heard(4);
    // The host's line breaks, and the lead goes to the next number, 4, not back to 1. The new host
    // is announced before the old one's going.
    relay->Closed(3);
    EXPECT_EQ(Last(4, "host")["number"], Json(4));
    EXPECT_THAT(Heard(4), ElementsAre("host", "went"));

    Heard(2);
    // Host 4 last spoke when the clock stood at 0. After 139 seconds a claim still fails, after
    // 141 it works, but only for oneself: 1 can't name 2.
    relay->Step(139);
    Say(1, R"({"do":"host","number":1})");
    EXPECT_THAT(Heard(2), IsEmpty());
    relay->Step(141); // so long nothing came from the host
    Say(1, R"({"do":"host","number":2})");
    EXPECT_THAT(Heard(2), IsEmpty());
    Say(1, R"({"do":"host","number":1})");
    EXPECT_EQ(Last(2, "host")["number"], Json(1));
}

TEST_F(RelayTest, NobodySpeaksForOthers)
{
    const std::string room = Meet(2);
    // Member 2 writes as number 1 and with the identity of player 1. The relay puts in the
    // sender's own number and lets only the name through.
    Say(2, R"({"do":"set","number":1,"own":{"userId":1,"deviceId":"device1","name":"B"}})");
    EXPECT_EQ(Last(1, "set").Write(), R"({"do":"set","number":2,"properties":{"name":"B"}})");
    Say(2, R"({"do":"call","view":1,"name":"RPC_Test","to":1,"args":[],"from":1,"byHost":true})");
    EXPECT_EQ(Last(1, "call")["from"], Json(2));
    EXPECT_EQ(Last(1, "call")["byHost"], Json(false));

    Greet(3, "3 device1"); // another account that claims the device: it comes under its own name, and locks nobody out
    Say(3, R"({"do":"join","room":")" + room + R"(","own":{"userId":1}})");
    EXPECT_EQ(Last(3, "joined")["members"].Items().at(2)["properties"]["userId"], Json(3));
    Say(3, Call(1, "x"));
    EXPECT_EQ(Last(1, "call")["user"], Json(3));
    Say(3, R"({"do":"leave"})");
    Greet(4, "1 device1"); // the same player again, whose former line nobody has missed yet
    // The same account on the same device replaces its old line. Account 3 with that device name
    // closed nothing, or this list would have a second entry.
    EXPECT_THAT(closed, ElementsAre(1));
    Say(4, R"({"do":"join","room":")" + room + R"(","own":{"userId":2,"deviceId":"x","name":"A"}})");
    // Index 1, since only member 2 is left before it. The claimed userId and deviceId give way to
    // what the session says.
    EXPECT_EQ(Last(4, "joined")["members"].Items().at(1)["properties"].Write(),
              R"({"userId":1,"deviceId":"device1","name":"A"})");

    // Two events with code 0 come before the next Step: the newer replaces the older, which never
    // reaches SaveEvent. Code 1 counts only from the host, who is now member 2.
    Say(2, R"({"do":"event","code":0,"content":["old"]})");
    Say(2, R"({"do":"event","code":0,"content":["players"]})");
    Say(4, R"({"do":"event","code":1,"content":["not the host's"]})");
    Say(2, R"({"do":"event","code":1,"content":["setup"]})");
    relay->Step(1);
    relay->Step(3);
    EXPECT_EQ(relay->LastEvent(room, 0), Json(Json::List{"players"}));
    EXPECT_THAT(events, ElementsAre(R"(device2 0 ["players"])", R"(device2 1 ["setup"])"));
    EXPECT_TRUE(relay->IsInRoom(room, 1));
    // 4 is a line and a member number here, but no account in the room, and IsInRoom asks for
    // accounts.
    EXPECT_FALSE(relay->IsInRoom(room, 4));

    relay->SignedOut({1, "device1"});
    EXPECT_THAT(closed, ElementsAre(1, 4));
    EXPECT_EQ(Last(2, "went")["number"], Json(4));
}

TEST_F(RelayTest, TheLobbySeesWhatItMay)
{
    Greet(8, "8 phone"), Greet(9, "9 phone", "Staging");
    EXPECT_THAT(Heard(8), ElementsAre("hello", "rooms"));
    const std::string room = Meet(1);
    // The lobby hears of changes on a Step, not at once. "secret" is left out because the room
    // didn't list it.
    relay->Step(0.5);
    EXPECT_EQ(Last(8, "rooms")["changed"].Items().at(0).Write(),
              R"({"name":")" + room + R"(","open":true,"players":1,"maxPlayers":6,"properties":{"mode":"others"}})");
    Say(1, R"({"do":"set","visible":false})");
    relay->Step(1);
    EXPECT_EQ(Last(8, "rooms")["gone"].Write(), "[\"" + room + "\"]");
    Heard(8);
    Say(1, R"({"do":"set","properties":{"mode":"friends"}})");
    relay->Step(1.5);
    EXPECT_THAT(Heard(8), IsEmpty()); // hidden rooms aren't even named
    EXPECT_THAT(Heard(9), IsEmpty());
    EXPECT_THAT(Heard(1), ElementsAre("set", "set"));

    for (int i = 1; i <= 20; ++i) { // however often a host changes its mind
        Say(1, R"({"do":"set","visible":true,"maxPlayers":)" + std::to_string(2 + i % 2) + "}");
        relay->Step(1.5 + i * 0.05);
    }
    // Twenty changes between 1.55 and 2.5 seconds reach the lobby in two messages.
    EXPECT_THAT(Heard(8), ElementsAre("rooms", "rooms"));
    relay->Closed(1);
    // The last player went at 2.5, so the 300 seconds are over by 302.7; the Step after it leaves
    // time for the lobby to be told.
    for (double now : {2.6, 302.7, 303.2}) relay->Step(now);
    EXPECT_FALSE(relay->HasRoom(room));
    EXPECT_EQ(Last(8, "rooms")["gone"].Write(), "[\"" + room + "\"]");
}

TEST_F(RelayTest, JoiningFailsForAReason)
{
    const std::string room = Meet(2);
    Greet(3, "3 device3");
    // Each row starts from the room that the rows before it left. To those who name it, a full
    // room answers 32765 and a closed one 32764, whereas joinRandom fails with 32758 for all the
    // reasons tried here. A hidden room can still be joined by name. Whoever is in a room already
    // gets -3, for join as well as create.
    const struct {
        std::string host, joiner;
        int code; // 0: it joins
    } rows[] = {
        {"", R"({"do":"join","room":"nowhere"})", 32758},
        {R"({"do":"set","maxPlayers":2})", R"({"do":"join","room":")" + room + "\"}", 32765},
        {"", R"({"do":"joinRandom"})", 32758},
        {R"({"do":"set","maxPlayers":3,"open":false})", R"({"do":"join","room":")" + room + "\"}", 32764},
        {R"({"do":"set","open":true})", R"({"do":"joinRandom","expected":{"mode":"automatch"}})", 32758},
        {"", R"({"do":"joinRandom","expected":{"mode":"others"},"maxPlayers":6})", 32758},
        {R"({"do":"set","visible":false})", R"({"do":"joinRandom","expected":{"mode":"others"}})", 32758},
        {"", R"({"do":"join","room":")" + room + "\"}", 0},
        {"", R"({"do":"join","room":")" + room + "\"}", -3},
        {R"({"do":"set","visible":true})", R"({"do":"leave"})", 0},
        {"", R"({"do":"joinRandom","expected":{"mode":"others"},"maxPlayers":3})", 0},
        {"", R"({"do":"create"})", -3},
    };
    for (const auto& row : rows) {
        arrived.clear();
        if (!row.host.empty()) Say(1, row.host);
        Say(3, row.joiner);
        // Without a refusal Last gives a null Json, whose code becomes 0.
        EXPECT_EQ(Last(3, "refused")["code"].To<int>().value_or(0), row.code) << row.host << row.joiner;
    }
}

TEST_F(RelayTest, RoomsOutliveTheServer)
{
    const std::string room = Meet(2);
    Say(1, R"({"do":"set","visible":false,"properties":{"shareKey":"ABC"}})");
    relay->Step(1);
    Say(2, Call(4, "kept"));
    relay->Save();
    // Saved once more after nothing but the host has changed, so the new lead has to be in the
    // text as well.
    Say(1, R"({"do":"host","number":2})");
    relay->Save();
    relay = std::make_unique<Relay>(*this);
    relay->Restore(room, saved[room]);
    // Text that can't be read must not disturb the room restored before it.
    relay->Restore("broken", "{");
    // The restored room has nobody in it, yet a clock that jumps to 5000 doesn't use up its 300
    // seconds.
    relay->Step(5000);
    EXPECT_TRUE(relay->HasRoom(room) && relay->IsInRoom(room, 2));
    EXPECT_TRUE(relay->IsHost(room, 2)) << "the record is theirs until somebody is back";
    arrived.clear();
    Greet(1, "2 device2");
    Join(1, room);
    const Json joined = Last(1, "joined");
    EXPECT_EQ(joined["properties"].Write(), R"({"mode":"others","secret":1,"shareKey":"ABC"})");
    EXPECT_EQ(joined["me"], Json(3)); // numbers are never given again
    EXPECT_EQ(joined["host"], Json(3));
    EXPECT_THAT(Heard(1), ElementsAre("hello", "rooms", "joined", "kept"));

    relay->Closed(1);
    // Empty since 5000, so the limit lies at 5300.
    relay->Step(5299);
    EXPECT_TRUE(relay->HasRoom(room));
    relay->Step(5301);
    EXPECT_FALSE(relay->HasRoom(room));
    EXPECT_EQ(saved[room], "");
}

// Only long ones wait, so that no room takes the disk for itself.
TEST_F(RelayTest, EachMoveIsWrittenAtOnce)
{
    Meet(1);
    double now = 1;
    // Sends ten events a tenth of a second apart and counts those written. now goes on from one
    // use to the next, so the clock doesn't run back.
    const auto countOf = [&](std::size_t length) {
        events.clear();
        for (int i = 0; i < 10; ++i) {
            Say(1, R"({"do":"event","code":0,"content":[")" + std::string(length, 'x') + "\"]}");
            relay->Step(now += 0.1);
        }
        return events.size();
    };
    EXPECT_EQ(countOf(1'500), 10u);
    EXPECT_EQ(countOf(60'000), 2u);
}

TEST_F(RelayTest, WhatIsBrokenOrTooMuchEndsNothingElse)
{
    const std::string room = Meet(2);
    Greet(3, "nobody's");
    relay->Opened(4);
    Say(4, R"({"do":"create"})");
    EXPECT_EQ(Last(4, "refused")["code"], Json(-3));
    for (const char* text : {"{}", R"({"do":1})", R"({"do":"set","own":5,"properties":7,"maxPlayers":"x"})",
                             R"({"do":"call"})", R"({"do":"host","number":1e99})", R"({"do":"event"})",
                             R"({"do":"join","room":{}})", R"({"do":"greet"})", R"({"do":"dance"})"})
        Say(2, text);
    EXPECT_THAT(closed, ElementsAre(3));
    relay->Closed(3);
    // So long a name isn't passed on. The empty list also shows that none of the broken messages
    // reached the host.
    Say(2, R"({"do":"set","own":{"name":")" + std::string(20'000, 'x') + "\"}}");
    EXPECT_THAT(Heard(1), IsEmpty());
    Say(2, "[1]");
    relay->Step(11); // line 4 hasn't greeted
    EXPECT_THAT(closed, ElementsAre(3, 2, 4));

    // 1002 kept calls, "0" to "1001". The oldest two give way, so a newcomer hears "2" first after
    // "joined", and 1000 calls are left.
    for (int i = 0; i < 1002; ++i) Say(1, Call(4, std::to_string(i)));
    Greet(5, "5 device5");
    Heard(5);
    Join(5, room);
    std::vector<std::string> heard = Heard(5);
    EXPECT_EQ(heard.size(), 1 + Room::mostCalls);
    EXPECT_EQ(heard[1], "2");

    // Whoever fills the room pushes out only what is their own.
    for (int i = 0; i < 20; ++i) Say(5, Call(4, std::string(250'000, 'x')));
    Greet(6, "6 device6");
    Heard(6);
    Join(6, room);
    heard = Heard(6);
    // Of twenty calls with 250,000 characters four are left, a million characters in all, and the
    // host's "1001" is still there.
    EXPECT_EQ(std::ranges::count(heard, std::string(250'000, 'x')), 4);
    EXPECT_EQ(heard.back().size(), 250'000u);
    EXPECT_EQ(std::ranges::find(heard, "1001") == heard.end(), false);
}

// A message of 250 KB takes no longer than others, and what one room tells leaves place for the rest.
TEST_F(RelayTest, NobodyHoldsUpTheOthers)
{
    const std::string room = Meet(2);
    std::string keys;
    // 20,000 keys of one to five digits, each with a null, make about 249,000 characters.
    for (int i = 0; i < 20'000; ++i) keys += (i ? ",\"" : "\"") + std::to_string(i) + "\":null";
    const std::string many = "{" + keys + ",\"mode\":\"x\"}";
    const auto start = std::chrono::steady_clock::now();
    for (const std::string& message :
         {R"({"do":"set","own":)" + many + "}", R"({"do":"set","properties":)" + many + "}"})
        Say(1, message);
    // Nothing of either message is passed on, not even the mode at its end; the lobby's list below
    // still says "others".
    EXPECT_THAT(Heard(2), IsEmpty());
    Greet(3, "3 device3");
    Say(3, R"({"do":"joinRandom","expected":{)" + keys + "}}");
    EXPECT_EQ(Last(3, "refused")["code"], Json(32758));
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));

    Say(3, R"({"do":"create","listed":["long","mode"],"properties":{"mode":"others","long":")" +
               std::string(10'000, 'x') + "\"}}");
    Greet(4, "4 device4");
    // A newcomer gets the list with the greeting, without a Step. The long property is left out
    // although it is listed, and the size checked below makes sure that the loop saw both rooms.
    for (const Json& one : Last(4, "rooms")["changed"].Items())
        EXPECT_EQ(one["properties"].Write(), R"({"mode":"others"})");
    EXPECT_EQ(Last(4, "rooms")["changed"].Items().size(), 2u);
}

TEST_F(RelayTest, WhoLeftBeforeTheMatchHasNoPartInIt)
{
    const std::string room = Meet(3);
    Say(2, R"({"do":"leave"})");
    EXPECT_TRUE(relay->IsInRoom(room, 2));
    // Until here player 2 counts although they left. The beginning drops them, while player 3, who
    // leaves afterwards, stays in, and player 4, who joins late, is added.
    relay->MatchBegins(room);
    Greet(4, "4 device4");
    Join(4, room);
    Say(3, R"({"do":"leave"})");
    for (auto [account, isIn] : {std::pair(1, true), {2, false}, {3, true}, {4, true}})
        EXPECT_EQ(relay->IsInRoom(room, account), isIn) << account;
}
