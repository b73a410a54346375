/*
 * Drives RelayClient against a relay held in memory, checking what each player hears and in what
 * order. Each Game owns a client, connects on construction and turns callbacks into short texts,
 * which the tests compare as exact lists. Calls on a client may take effect at once or only when
 * relay.Run lets traffic through, so where a test puts Run is part of what it checks. The cases
 * cover meeting in a room, losing the line without notice and waking from a pause.
 */
#include "network/RelayClient.h"
#include "MemoryRelay.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::IsEmpty;
using Target = RelayClient::Target;

namespace {
// A game that writes down what it hears.
class Game : public RelayListener {
public:
    // Connect waits for the constructor body because callbacks append to heard, the last member to
    // be built.
    Game(MemoryRelay& relay, int account)
        : device("device" + std::to_string(account)), client(*this, relay.OpenerFor(device)),
          greeting{std::to_string(account) + " " + device, "a", "Live"}
    {
        client.Connect(greeting);
    }
    // Reading empties the log, so an expectation covers only the events since the previous read. A
    // bare call to this discards what came before.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    void Connected() override { heard.push_back("connected"); }
    void Disconnected() override { heard.push_back("disconnected"); }
    void ConnectionFailed(std::string_view) override { heard.push_back("connection failed"); }
    void CreatedRoom() override { heard.push_back("created"); }
    void JoinedRoom() override { heard.push_back("joined"); }
    void JoinFailed(int code) override { heard.push_back("refused " + std::to_string(code)); }
    void LeftRoom() override { heard.push_back("left"); }
    void PlayerEntered(const RelayMember& member) override { heard.push_back("came " + member.device); }
    void PlayerLeft(const RelayMember& member) override
    {
        // The role is asked for inside the callback, so the text shows whether the client already
        // counts itself as host when it reports the departure.
        heard.push_back("went " + member.device + (client.IsHost() ? ", I am host" : ""));
    }
    void HostChanged(const RelayMember& host) override { heard.push_back("host " + host.device); }
    void RoomPropertiesChanged(const Json& changes) override { heard.push_back("room " + changes.Write()); }
    void PlayerPropertiesChanged(const RelayMember& member) override
    {
        heard.push_back(member.device + " " + member.properties.Write());
    }
    void Called(const RelayCall& call) override
    {
        // A host calling All with 1 and 2.5 is logged as "device1 All[1,2.5] as host"; a call the
        // relay had stored ends in ", kept".
        heard.push_back(call.device + " " + call.name + Json(call.args).Write() + (call.byHost ? " as host" : "") +
                        (call.isKept ? ", kept" : ""));
    }

    // Members are built in the order declared here, and both client and greeting are made from
    // device, so it must stay above them.
    const std::string device;
    RelayClient client;
    RelayClient::Greeting greeting;
    std::vector<std::string> heard;
};

class RelayClientTest : public testing::Test {
protected:
    // The fixture's members are built before SetUp, so both games have already called Connect when
    // this reset runs. TearDown comes before they are destroyed.
    void SetUp() override { Loop::Reset(); }
    void TearDown() override { Loop::Reset(); }
    // A room of the first player, who lets the second one in.
    void Meet()
    {
        // Both games need their connection before a room can be made or listed. The name is set
        // before Create, so it is already among the first player's properties when the second one
        // joins.
        relay.Run(1);
        a.client.SetMyProperties(Json(Json::Object{{"name", "Ann"}}));
        EXPECT_TRUE(a.client.Create(
            {.emptyTime = 300'000, .properties = Json::Object{{"mode", "others"}}, .listed = {"mode"}}));
        relay.Run(1);
        EXPECT_TRUE(b.client.Join(b.client.Rooms().at(0).name));
        relay.Run(1);
    }
    MemoryRelay relay;
    // Both games take a reference to the relay while being built, so it is declared first and
    // destroyed last.
    Game a{relay, 1}, b{relay, 2};
};
} // namespace

TEST_F(RelayClientTest, GamesMeetInARoom)
{
    Meet();
    EXPECT_THAT(a.Heard(), ElementsAre("connected", "created", "joined", "came device2"));
    EXPECT_THAT(b.Heard(), ElementsAre("connected", "joined"));
    EXPECT_TRUE(a.client.IsHost() && !b.client.IsHost());
    // The user and device come from the greeting "1 device1", with the number as an integer. This
    // compares text, so the order of the keys counts too.
    EXPECT_EQ(b.client.Room()->members.at(0).properties.Write(), R"({"name":"Ann","userId":1,"deviceId":"device1"})");
    // A client that is already in a room refuses to join another.
    EXPECT_FALSE(b.client.Join("another"));

    a.client.Call(1, "All", Target::All, {1, 2.5});
    EXPECT_THAT(a.Heard(), ElementsAre("device1 All[1,2.5] as host")); // at once
    // The second player's calls need the relay to run, while the host's call to itself is heard
    // directly. That is why the host's own "Host[]" comes first below although it was made last.
    b.client.Call(1, "Host", Target::Host, {"x"});
    b.client.Call(1, "Others", Target::OthersKept, {});
    a.client.Call(1, "Host", Target::Host, {});
    relay.Run(0.5);
    EXPECT_THAT(a.Heard(), ElementsAre("device1 Host[] as host", "device2 Host[\"x\"]", "device2 Others[]"));
    EXPECT_THAT(b.Heard(), ElementsAre("device1 All[1,2.5] as host"));

    b.client.SetRoom(Json(Json::Object{{"open", false}})); // isn't the host
    // A null removes a property: {"mode":"others"} becomes {"pack":"x"} in the host's room at
    // once, while the other player is told of the change with the null still in it.
    a.client.SetRoom(
        Json(Json::Object{{"maxPlayers", 3}, {"properties", Json::Object{{"mode", nullptr}, {"pack", "x"}}}}));
    EXPECT_EQ(a.client.Room()->properties.Write(), R"({"pack":"x"})");
    b.client.SetMyProperties(Json(Json::Object{{"rank", 5}}));
    relay.Run(0.5);
    EXPECT_EQ(b.client.Room()->maxPlayers, 3);
    EXPECT_TRUE(b.client.Room()->isOpen);
    EXPECT_THAT(b.Heard(), ElementsAre(R"(room {"mode":null,"pack":"x"})",
                                       R"(device2 {"userId":2,"deviceId":"device2","rank":5})"));

    a.Heard();
    b.client.Leave();
    EXPECT_EQ(b.client.Room(), nullptr);
    // This player connects after the sender of the kept call has left, yet still receives that
    // call on joining.
    Game late(relay, 3);
    relay.Run(0.5);
    EXPECT_THAT(b.Heard(), ElementsAre("left"));
    EXPECT_TRUE(late.client.Join(a.client.Room()->name));
    relay.Run(0.5);
    EXPECT_THAT(late.Heard(), ElementsAre("connected", "joined", "device2 Others[], kept"));
    EXPECT_LT(std::abs(late.client.ServerTime() - a.client.ServerTime()), 1000);
}

TEST_F(RelayClientTest, ALostLineIsNoticedAndTheRoleOfTheHostGoesOn)
{
    Meet();
    a.Heard(), b.Heard();
    // Copied, because the first player leaves the room when its line is lost and needs the name to
    // return.
    const std::string room = a.client.Room()->name;
    relay.Lose("device1");
    // The loss itself gives no sign: nothing is heard after 9, but by 11 in total both sides have
    // noticed.
    relay.Run(9);
    EXPECT_THAT(a.Heard(), IsEmpty());
    relay.Run(2);
    EXPECT_THAT(a.Heard(), ElementsAre("left", "disconnected", "connection failed"));
    EXPECT_THAT(b.Heard(), ElementsAre("host device2", "went device1, I am host"));

    a.client.Connect(a.greeting); // in vain: that is no connection that failed
    relay.Run(11);
    EXPECT_THAT(a.Heard(), ElementsAre("disconnected"));
    relay.Restore("device1");
    a.client.Connect(a.greeting);
    relay.Run(1);
    EXPECT_TRUE(a.client.Join(room));
    relay.Run(1);
    EXPECT_THAT(a.Heard(), ElementsAre("connected", "joined"));
    // Coming back doesn't return the role: the player who took over remains host.
    EXPECT_EQ(a.client.Room()->host, b.client.Room()->me);

    a.client.Disconnect();
    EXPECT_FALSE(a.client.IsConnected());
    relay.Run(1);
    // A disconnection that was asked for isn't reported as a failed connection.
    EXPECT_THAT(a.Heard(), ElementsAre("left", "disconnected"));
}

TEST_F(RelayClientTest, OnlyALongSleepBreaksTheLineAtOnce)
{
    Meet();
    a.Heard();
    a.client.SetBackgroundTimeout(90);
    // A pause of 80 is within the limit of 90 and changes nothing; one of 100 ends the connection
    // inside EndPause, without the relay running.
    a.client.EndPause(80);
    EXPECT_THAT(a.Heard(), IsEmpty());
    a.client.EndPause(100);
    EXPECT_THAT(a.Heard(), ElementsAre("left", "disconnected", "connection failed"));
    EXPECT_FALSE(a.client.IsConnected());
}
