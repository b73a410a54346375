#include "Folders.h"
#include "LocalSocket.h"
#include "core/Config.h"
#include "core/Des56Bit.h"
#include "engine/base/HttpRequest.h"
#include "engine/base/Log.h"
#include "engine/scene/Loop.h"
#include "network/LocalServer.h"
#include "network/RelayClient.h"
#include "network/WebSocketLine.h"
#include <algorithm>
#include <cstdio>
#include <deque>
#include <filesystem>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <map>
#include <sys/wait.h>
#include <thread>

namespace {
bool Await(const std::function<bool()>& holds)
{
    for (int i = 0; i < 3000 && !holds(); ++i) {
        Loop::Step(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return holds();
}

// Asks the server in Config, as a game does.
Json Ask(const std::string& operation, const std::string& device, std::string& session, Json question)
{
    question["c"] = device;
    LocalServer::Start();
    HttpRequest request(Config::ServerUrl() + operation);
    if (!Config::serverKey().empty()) request.SetPinnedKey(Config::serverKey());
    request.SetHeader("X-Zorv-Session", session);
    request.SetBody(Des56Bit::Encrypt(question.Write(), session));
    request.Send();
    EXPECT_TRUE(Await([&] { return request.GetResult() != HttpRequest::Result::Running; }));
    EXPECT_EQ(request.Error(), "");
    const Json reply = Json::TryRead(request.Text()).value_or(Json());
    session = reply["s"]["s"].To<std::string>().value_or(session);
    return Json::TryRead(Des56Bit::Decrypt(reply["p"].To<std::string>().value_or(""), session)).value_or(Json());
}

void SignIn(const std::string& device, std::string& session)
{
    Ask("SessionInit", device, session, Json::Object{{"l", "en"}});
    Ask("SessionNewUserFast", device, session, Json::Object{{"age", 30}});
}

// A device with a new account, on its way to the relay.
class Game : public RelayListener {
public:
    explicit Game(const std::string& device) : client(*this, WebSocketLine::Open)
    {
        std::string session;
        SignIn(device, session);
        client.Connect({session, "a", "Live"});
    }
    RelayClient client;
};

class Stranger : public RelayListener {
public:
    Stranger() : client(*this, WebSocketLine::Open) { client.Connect({}); }
    void Connected() override { ADD_FAILURE(); }
    void Disconnected() override { isRefused = true; }
    RelayClient client;
    bool isRefused = false;
};

// A line on which anything can be said.
class RawLine : public RelayLine::Listener {
public:
    explicit RawLine(const std::string& device)
    {
        SignIn(device, session);
        line = WebSocketLine::Open(*this);
    }
    void Opened() override
    {
        line->Send(R"({"do":"greet","application":"a","version":"Live","session":")" + session + "\"}");
    }
    void Received(std::string_view text) override { heard.push_back(Json::Read(text)); }
    void Ended(std::string_view reason) override { ADD_FAILURE() << reason; }
    const Json& Await(std::string_view what, std::size_t count = 1)
    {
        auto isIt = [&](const Json& message) { return message["do"] == Json(what); };
        EXPECT_TRUE(::Await([&] { return std::size_t(std::ranges::count_if(heard, isIt)) >= count; })) << what;
        return *std::ranges::find_if(heard, isIt);
    }

    std::string session;
    std::unique_ptr<RelayLine> line;
    std::deque<Json> heard;
};

class ServerTest : public testing::Test {
protected:
    ServerTest() : folder(std::filesystem::temp_directory_path() / fmt::format("server{}", getpid()))
    {
        std::filesystem::create_directories(folder);
        if (!std::getenv("GAME")) setenv("XDG_DATA_HOME", folder.c_str(), 1); // for the servers that games start
        Loop::Reset();
    }
    ~ServerTest() override
    {
        Config::Init();
        Loop::Reset();
        std::filesystem::remove_all(folder);
    }
    static std::string FreePlace() { return fmt::format("127.0.0.1:{}", LocalSocket(SOCK_STREAM).port); }
    // As a server does that somebody starts by hand at the same place.
    static void End(const std::string& server)
    {
        HttpRequest end("http://" + server + "/yield");
        end.SetBody("");
        end.Send();
        EXPECT_TRUE(Await([&] { return end.GetResult() == HttpRequest::Result::Success; }));
    }
    const std::filesystem::path folder;
};
} // namespace

// One of two programs that meet: it makes a room and waits until each has seen the other's.
TEST_F(ServerTest, DISABLED_OneProgram)
{
    const std::string name = std::getenv("GAME");
    Config::SetServer(std::getenv("SERVER"));
    Game host(name + " host"), guest(name + " guest");
    ASSERT_TRUE(Await([&] { return host.client.IsConnected() && guest.client.IsConnected(); }));
    EXPECT_TRUE(host.client.Create({.properties = Json::Object{{"name", name}}, .listed = {"name", "hasSeen"}}));
    auto isThere = [&](std::string_view key) {
        return std::ranges::any_of(guest.client.Rooms(), [&](const RelayListing& room) {
            return room.properties["name"] != Json(name) && room.properties.Find(key);
        });
    };
    EXPECT_TRUE(Await([&] { return isThere("name"); }));
    host.client.SetRoom(Json::Object{{"properties", Json::Object{{"hasSeen", true}}}});
    EXPECT_TRUE(Await([&] { return isThere("hasSeen") || !isThere("name"); })); // which goes once it has seen this one
}

TEST_F(ServerTest, TwoGamesStartOneServerAndMeet)
{
    const std::string server = FreePlace();
    std::vector<std::FILE*> games;
    for (const char* name : {"Ann", "Ben"})
        games.push_back(popen(fmt::format("GAME={} SERVER={} {}/test_network --gtest_filter=*OneProgram "
                                          "--gtest_also_run_disabled_tests 2>&1",
                                          name, server, BuildFolder())
                                  .c_str(),
                              "r"));
    for (std::FILE* game : games) {
        std::string said;
        for (int letter; (letter = std::fgetc(game)) != EOF;) said += char(letter);
        EXPECT_EQ(pclose(game), 0) << said;
    }
    End(server);
}

TEST_F(ServerTest, FourLinesInARoom)
{
    const std::string server = FreePlace();
    Config::SetServer(server);
    {
        RawLine lines[4] = {RawLine("a"), RawLine("b"), RawLine("c"), RawLine("d")};
        for (RawLine& one : lines) one.Await("hello");
        lines[0].line->Send(R"({"do":"create","own":{"deviceId":"b"}})");
        const std::string join = R"({"do":"join","room":")" +
                                 lines[0].Await("joined")["room"].To<std::string>().value() +
                                 R"(","own":{"deviceId":"a","userId":1}})";
        lines[1].line->Send(join), lines[2].line->Send(join);
        const Json members = lines[2].Await("joined")["members"];
        for (std::size_t i = 0; i < 3; ++i) {
            EXPECT_EQ(members.Items().at(i)["device"], Json(std::string(1, char('a' + i))));
            EXPECT_EQ(members.Items().at(i)["properties"]["deviceId"], members.Items().at(i)["device"]);
        }

        constexpr int calls = 200;
        for (int i = 0; i < calls; ++i)
            for (int sender : {0, 1}) // every tenth is kept; each claims to be the other's
                lines[sender].line->Send(fmt::format(
                    R"({{"do":"call","view":1,"name":"RPC_Test","to":{},"args":[{}],"from":{},"device":"{}"}})",
                    i % 10 == 0 ? 4 : 1, i, 2 - sender, sender ? "a" : "b"));
        lines[2].Await("call", 2 * calls);
        lines[3].line->Send(join);
        lines[3].Await("call", 2 * calls / 10);
        for (int receiver : {2, 3}) {
            std::map<std::string, int> next;
            for (const Json& call : lines[receiver].heard)
                if (call["do"] == Json("call")) {
                    int& expected =
                        next[call["device"].To<std::string>().value() + call["from"].To<std::string>().value()];
                    EXPECT_EQ(call["args"].Items().at(0), Json(expected));
                    expected += receiver == 3 ? 10 : 1;
                }
            EXPECT_THAT(next, testing::ElementsAre(testing::Pair("a1", calls), testing::Pair("b2", calls)));
        }
    }
    End(server);
}

TEST_F(ServerTest, ThePrintedLineLeadsToTheServerAlone)
{
    const std::string place = FreePlace();
    std::FILE* server = popen(
        fmt::format("{0}/zorv-server --listen {1} --data {2} & echo $!; wait", BuildFolder(), place, folder.string())
            .c_str(),
        "r");
    char line[300] = "";
    const pid_t process = std::atoi(std::fgets(line, sizeof line, server));
    std::string address;
    while (address.empty() && std::fgets(line, sizeof line, server))
        if (const char* option = std::strstr(line, "--server ")) address = option + 9;
    address.erase(address.find_last_not_of(" \n") + 1);
    Config::SetServer(address);
    EXPECT_TRUE(Config::ServerUrl().starts_with("https"));
    Game game("tablet");
    EXPECT_TRUE(Await([&] { return game.client.IsConnected(); }));

    address.back() = address.back() == '0' ? '1' : '0';
    Config::SetServer(address);
    HttpRequest call(Config::ServerUrl() + "SessionInit");
    call.SetPinnedKey(Config::serverKey());
    call.Send();
    Stranger stranger;
    EXPECT_TRUE(Await([&] { return stranger.isRefused && call.GetResult() != HttpRequest::Result::Running; }));
    EXPECT_EQ(call.Error(), "The server has another key");
    kill(process, SIGTERM);
    EXPECT_EQ(pclose(server), 0);
}
