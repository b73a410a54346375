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
#include <filesystem>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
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

// A device with a new account, on its way to the relay.
class Game : public RelayListener {
public:
    explicit Game(const std::string& device) : client(*this, WebSocketLine::Open)
    {
        std::string session;
        Ask("SessionInit", device, session, Json::Object{{"l", "en"}});
        Ask("SessionNewUserFast", device, session, Json::Object{{"age", 30}});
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

class ServerTest : public testing::Test {
protected:
    ServerTest() : folder(std::filesystem::temp_directory_path() / fmt::format("server{}", getpid()))
    {
        std::filesystem::create_directories(folder);
        Loop::Reset();
    }
    ~ServerTest() override
    {
        Config::Init();
        Loop::Reset();
        std::filesystem::remove_all(folder);
    }
    static std::string FreePort() { return fmt::format("127.0.0.1:{}", LocalSocket(SOCK_STREAM).port); }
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
    EXPECT_TRUE(Await([&] { return isThere("hasSeen"); }));
}

TEST_F(ServerTest, TwoGamesStartOneServerAndMeet)
{
    const std::string server = FreePort();
    std::vector<std::FILE*> games;
    for (const char* name : {"Ann", "Ben"})
        games.push_back(
            popen(fmt::format("GAME={} SERVER={} XDG_DATA_HOME={} {}/test_network --gtest_filter=*OneProgram "
                              "--gtest_also_run_disabled_tests 2>&1",
                              name, server, folder.string(), BuildFolder())
                      .c_str(),
                  "r"));
    for (std::FILE* game : games) {
        std::string said;
        for (int letter; (letter = std::fgetc(game)) != EOF;) said += char(letter);
        EXPECT_EQ(pclose(game), 0) << said;
    }
    HttpRequest end("http://" + server + "/yield"); // as a server that is started by hand asks
    end.SetBody("");
    end.Send();
    EXPECT_TRUE(Await([&] { return end.GetResult() == HttpRequest::Result::Success; }));
}

TEST_F(ServerTest, ThePrintedLineLeadsToTheServerAlone)
{
    const std::string place = FreePort();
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
