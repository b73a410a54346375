/*
 * Runs clients against real server processes on this machine, from signing in over meeting in a
 * room to a server that is killed. An account created through TestGame gives the session with
 * which a Game or a RawLine opens its line. Game uses the full relay client, whereas RawLine
 * writes the messages itself and can therefore claim false things. Lines and requests move on
 * while Await steps the loop, so a test asks for something and then awaits the sign that it has
 * happened.
 */
#include "Folders.h"
#include "LocalSocket.h"
#include "RunningServer.h"
#include "core/settings/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/HttpRequest.h"
#include "engine/base/WebAddress.h"
#include "engine/scene/Loop.h"
#include "network/LocalServer.h"
#include "network/RelayClient.h"
#include "network/WebSocketLine.h"
#include <algorithm>
#include <deque>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>
#include <thread>

namespace {
// Steps the loop every 10 ms for up to 12000 rounds, which is at least 120 seconds, so a slow
// machine doesn't fail the test. The condition is asked once more at the end, so it has to be one
// that can be asked repeatedly and stays true.
bool Await(const std::function<bool()>& holds)
{
    for (int i = 0; i < 12000 && !holds(); ++i) {
        Loop::Step(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return holds();
}

// The session outlives the TestGame that made it, so the caller can open another line with it.
std::string SignIn(int port, const std::string& device)
{
    TestGame game(port, device);
    game.CreateAccount();
    return game.session;
}

class Game : public RelayListener {
public:
    explicit Game(std::string session) : client(*this, WebSocketLine::Open)
    {
        // Connecting is left to the body, when isRefused already has its first value, so a refusal
        // can't be overwritten by the initialisation.
        client.Connect({std::move(session), "a", "Live"});
    }
    // The flag isn't taken back, and it is set by any disconnection, also one after a successful
    // start.
    void Disconnected() override { isRefused = true; }
    RelayClient client;
    bool isRefused = false;
};

// A line on which anything can be said.
class RawLine : public RelayLine::Listener {
public:
    // The order of the members matters: session is declared before line, so the account exists
    // before the line opens and Opened has something to send.
    RawLine(int port, const std::string& device) : session(SignIn(port, device)), line(WebSocketLine::Open(*this)) {}
    void Opened() override
    {
        line->Send(R"({"do":"greet","application":"a","version":"Live","session":")" + session + "\"}");
    }
    void Received(std::string_view text) override { heard.push_back(Json::Read(text)); }
    // The tests with raw lines expect them to last, so an end at any time is a failure and gives
    // the reason.
    void Ended(std::string_view reason) override { ADD_FAILURE() << reason; }
    // Waits until count messages of this kind have come since the line opened, not since the last
    // call, and returns the first of them. The colons below are needed because this method hides
    // the function of the same name.
    const Json& Await(std::string_view what, std::size_t count = 1)
    {
        auto isIt = [&](const Json& message) { return message["do"] == Json(what); };
        EXPECT_TRUE(::Await([&] { return std::size_t(std::ranges::count_if(heard, isIt)) >= count; })) << what;
        return *std::ranges::find_if(heard, isIt);
    }

    const std::string session;
    const std::unique_ptr<RelayLine> line;
    // A deque, because adding at its end leaves references valid: a message returned by Await
    // stays usable while more arrive.
    std::deque<Json> heard;
};

class ServerTest : public testing::Test {
protected:
    void SetUp() override { Loop::Reset(); }
    void TearDown() override
    {
        // Takes back the server that a test has set, so the next one doesn't start with the
        // address of a server that is gone.
        Config::Init();
        Loop::Reset();
    }
};

// One of two programs that meet: it makes a room and waits until each has seen the other's.
void PlayOne(const std::string& name)
{
    Config::SetServer(std::getenv("SERVER"));
    // Both programs come here with the same port and the same data folder, and they have to end up
    // on one server.
    LocalServer::Start();
    const int port = WebAddress(Config::ServerUrl()).port;
    Game host(SignIn(port, name + " host")), guest(SignIn(port, name + " guest"));
    ASSERT_TRUE(Await([&] { return host.client.IsConnected() && guest.client.IsConnected(); }));
    // The key hasSeen is listed before it has a value so that the other program's guest sees it in
    // the lobby once it is set.
    EXPECT_TRUE(host.client.Create({.properties = Json::Object{{"name", name}}, .listed = {"name", "hasSeen"}}));
    // Looks for a room other than this program's own, since the guest sees both.
    auto isThere = [&](std::string_view key) {
        return std::ranges::any_of(guest.client.Rooms(), [&](const RelayListing& room) {
            return room.properties["name"] != Json(name) && room.properties.Find(key);
        });
    };
    EXPECT_TRUE(Await([&] { return isThere("name"); }));
    host.client.SetRoom(Json::Object{{"properties", Json::Object{{"hasSeen", true}}}});
    EXPECT_TRUE(Await([&] { return isThere("hasSeen") || !isThere("name"); })); // it goes once it has seen this one
}
} // namespace

TEST_F(ServerTest, TwoGamesStartOneServerAndMeet)
{
    // The programs started below run this same test, and the variable sends them here instead of
    // letting them start programs in turn.
    if (const char* name = std::getenv("ONE_GAME")) return PlayOne(name);
    char folder[] = "/tmp/zorv-server-XXXXXX";
    // The temporary socket finds a free port and is gone at the end of the line, before a server
    // needs that port.
    const int port = LocalSocket(SOCK_STREAM).port;
    const std::string program =
        fmt::format("SERVER=127.0.0.1:{} XDG_DATA_HOME={} {}/test_network --gtest_filter=*TwoGames* 2>&1", port,
                    mkdtemp(folder), BuildFolder());
    std::vector<std::FILE*> games;
    // Both are started before either is read, so they run side by side and compete to start the
    // server.
    for (const char* name : {"ONE_GAME=Ann ", "ONE_GAME=Ben "}) games.push_back(popen((name + program).c_str(), "r"));
    for (std::FILE* game : games) {
        std::string said;
        // Reading to the end comes before pclose, since a program that fills the pipe would
        // otherwise wait forever. The text is shown if the program fails.
        for (int letter; (letter = std::fgetc(game)) != EOF;) said += char(letter);
        EXPECT_EQ(pclose(game), 0) << said;
    }
    // It ends for a server that somebody starts by hand.
    EXPECT_THAT(TestGame(port, "").Post("/yield", ""), testing::IsEmpty());
    std::error_code none; // it may still tidy up there
    std::filesystem::remove_all(folder, none);
}

TEST_F(ServerTest, FourLinesInARoom)
{
    RunningServer server;
    Config::SetServer(fmt::format("127.0.0.1:{}", server.port));
    RawLine lines[] = {{server.port, "a"}, {server.port, "b"}, {server.port, "c"}, {server.port, "d"}};
    for (RawLine& one : lines) one.Await("hello");
    EXPECT_TRUE(Await([&] { return lines[0].line->RoundTrip().has_value(); }));
    // The first line claims device b, and the two joining ones claim device a and user 1. The
    // server has to put the device it knows from the session in place of each claim.
    lines[0].line->Send(R"({"do":"create","own":{"deviceId":"b"}})");
    const std::string join = R"({"do":"join","room":")" + lines[0].Await("joined")["room"].To<std::string>().value() +
                             R"(","own":{"deviceId":"a","userId":1}})";
    lines[1].line->Send(join);
    lines[1].Await("joined");
    lines[2].line->Send(join);
    const Json members = lines[2].Await("joined")["members"];
    for (std::size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(members.Items().at(i)["device"], Json(std::string(1, char('a' + i))));
        EXPECT_EQ(members.Items().at(i)["properties"]["deviceId"], members.Items().at(i)["device"]);
    }

    // Two senders with 200 calls each make 400 for the third line. Every tenth is kept, so 20 from
    // each, or 40, await the fourth.
    constexpr int calls = 200;
    for (int i = 0; i < calls; ++i)
        for (int sender : {0, 1}) // every tenth call is kept; each sender claims to be the other
            lines[sender].line->Send(
                fmt::format(R"({{"do":"call","view":1,"name":"RPC_Test","to":{},"args":[{}],"from":{},"device":"{}"}})",
                            i % 10 == 0 ? 4 : 1, i, 2 - sender, sender ? "a" : "b"));
    lines[2].Await("call", 2 * calls);
    // It joins after the third line has heard everything, so no call can reach it directly and it
    // gets just the kept ones.
    lines[3].line->Send(join);
    lines[3].Await("call", 2 * calls / 10);
    for (int receiver : {2, 3}) {
        // Holds the next number expected from each sender. The third line counts 0, 1, 2 and the
        // fourth 0, 10, 20 up to 190, so both end at 200. A lost, doubled or overtaken call breaks
        // the count.
        std::map<std::string, int> next;
        for (const Json& call : lines[receiver].heard)
            if (call["do"] == Json("call")) {
                int& expected = next[call["device"].To<std::string>().value() + call["from"].To<std::string>().value()];
                EXPECT_EQ(call["args"].Items().at(0), Json(expected));
                expected += receiver == 3 ? 10 : 1;
            }
        // The keys join the device and the number of the sender. They are the true ones, although
        // the first sender claimed to be 2 on b and the second 1 on a.
        EXPECT_THAT(next, testing::ElementsAre(testing::Pair("a1", calls), testing::Pair("b2", calls)));
    }
}

TEST_F(ServerTest, TheLastMoveOutlivesAKilledServer)
{
    RunningServer server;
    Config::SetServer(fmt::format("127.0.0.1:{}", server.port));
    TestGame calls(server.port, "tablet");
    calls.CreateAccount();
    Game host(calls.session);
    ASSERT_TRUE(Await([&] { return host.client.IsConnected(); }));
    host.client.Create({.emptyTime = 300'000});
    ASSERT_TRUE(Await([&] { return host.client.Room(); }));
    const Json match = Json::Object{{"key", host.client.Room()->name}, {"type", 3}};
    calls.Ask("GameCreate", match);
    for (const char* move : {"first", "second", "last"}) {
        host.client.Tell(0, Json::List{move});
        const Stopwatch watch;
        // Lets the loop go on for a quarter of a second so that the move leaves this client before
        // the question below is asked.
        Await([&] { return watch.Seconds() > 0.25; });
        calls.Ask("SessionWhoAmI"); // what was asked for before is on the disk when the answer comes
    }
    // This signal can't be caught, so the server has no chance to save on its way out and only
    // what is already on the disk remains.
    server.End(SIGKILL);
    server.Start();
    // Drops the connection to the killed process so that the next question goes to the new one.
    calls.Hang();
    EXPECT_EQ(calls.Ask("GameStatus", match)["gameData"]["update"], Json(Json::List{"last"}));
}

TEST_F(ServerTest, ThePrintedLineLeadsToTheServerAlone)
{
    RunningServer server;
    const std::string session = SignIn(server.port, "tablet");
    // Asks the server that is set at the moment of the call and returns the error text, which is
    // empty on success. The key is pinned, so a server with another one is refused.
    auto error = [] {
        HttpRequest call(Config::ServerUrl() + "SessionInit");
        call.SetPinnedKey(Config::serverKey());
        call.SetBody("");
        call.Send();
        EXPECT_TRUE(Await([&] { return call.GetResult() != HttpRequest::Result::Running; }));
        return call.Error();
    };
    Config::SetServer(server.address);
    Game game(session);
    EXPECT_TRUE(Await([&] { return game.client.IsConnected(); }));
    EXPECT_EQ(error(), "");

    // Changes the last character to one that surely differs. The address still leads to the same
    // server, but the key no longer fits.
    server.address.back() = server.address.back() == '0' ? '1' : '0';
    Config::SetServer(server.address);
    // The session is the one that worked before, so the refusal comes from the key alone.
    Game deceived(session);
    EXPECT_TRUE(Await([&] { return deceived.isRefused; }));
    EXPECT_EQ(error(), "The server has another key");
}
