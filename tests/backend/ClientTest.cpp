#include "LocalSocket.h"
#include "RunningServer.h"
#include "backend/Server.h"
#include "backend/ServerCache.h"
#include "backend/Zorv.h"
#include "backend/ZorvCustomization.h"
#include "backend/ZorvDirectMessage.h"
#include "backend/ZorvFriends.h"
#include "backend/ZorvInventory.h"
#include "backend/ZorvNotification.h"
#include "backend/ZorvPlayerData.h"
#include "backend/ZorvStats.h"
#include "backend/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/scene/Loop.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
constexpr int Waiting = -1000;

// The game's client beside a real server.
class ClientTest : public testing::Test {
protected:
    ClientTest()
    {
        Loop::Reset();
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        Zorv::InitializeModules();
        Zorv::ResetUserAndProgress();
        Config::SetServer(server.address);
        Server::Init();
    }
    ~ClientTest() override
    {
        Server::Close();
        Zorv::ResetUserAndProgress();
        CachedPrefs::DeleteAll();
        Config::Init();
    }

    // As a new run of the game, with what it wrote down.
    void Restart()
    {
        Run([] { return !Server::IsBusy(); });
        Server::Close();
        Server::Init();
    }
    void Run(const std::function<bool()>& isDone, double stepSeconds = 0.004)
    {
        for (int i = 0; i < 4000 && !isDone(); ++i) {
            Loop::Step(stepSeconds);
            Server::Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        EXPECT_TRUE(isDone());
    }
    // Waits for the answer to what `start` asks, and returns its code.
    int Ask(const std::function<void(Zorv::Completion)>& start)
    {
        int code = Waiting;
        start([&](const DServerApi&, int error) { code = error; });
        Run([&] { return code != Waiting; });
        return code;
    }

    void SignUp()
    {
        EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
        EXPECT_FALSE(Zorv::IsLoggedIn());
        Zorv::SetAge(22);
        EXPECT_EQ(Ask(Zorv::CreateZorvAccountFast), SUCCESS);
    }

    RunningServer server;
};
} // namespace

TEST_F(ClientTest, KnowsThePlayerAgainAfterARestartAndOnAnotherDevice)
{
    SignUp();
    EXPECT_TRUE(Zorv::IsLoggedIn());
    EXPECT_TRUE(Zorv::NewUser());
    EXPECT_TRUE(Zorv::Inventory().HasItem("color_white"));
    const std::string name = Zorv::DisplayName();
    const int64_t id = Zorv::UserID();

    ZorvUserAccount& account = Zorv::User().Account();
    account.Reset();
    account.SetFlow(ZorvUserAccount::UserFlow::AddPassword);
    int step = Waiting;
    account.ResetPassword([&](int result) { step = result; }, "correct horse");
    Run([&] { return step != Waiting; });
    EXPECT_EQ(step, ACCOUNT_SUCCESS);
    EXPECT_TRUE(account.HasPassword());

    Zorv::Customization().Save(ZorvCustomization::CategoryType::Color, "color_white");
    Restart();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    EXPECT_EQ(Zorv::UserID(), id);

    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);
    EXPECT_FALSE(Zorv::IsLoggedIn());
    Settings::ResetDeviceID();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    auto login = [&](const std::string& password) {
        return Ask([&](Zorv::Completion then) { Zorv::LoginZorv(name, password, std::move(then)); });
    };
    EXPECT_EQ(login("wrong"), FAILED_TO_LOGIN);
    EXPECT_EQ(login("correct horse"), SUCCESS);
    EXPECT_EQ(Zorv::UserID(), id);
    EXPECT_EQ(Zorv::User().Customization().Color().id, "color_white");
}

TEST_F(ClientTest, FriendsFindEachOther)
{
    TestGame bob(server.port, "desktop");
    const Json bobsData = bob.CreateAccount();
    SignUp();
    const auto query = ZorvFriends::UserQueryInfo::ByUserRef(bobsData["userRef"].To<std::string>().value());
    std::string message;
    auto status = ZorvFriends::FriendAddStatus::UnknownError;
    Ask([&](Zorv::Completion then) {
        Zorv::Friends().AddFriend(
            [&, then](const DServerApi& item, int error) {
                status = ZorvFriends::GetAddFriendStatus(item, error, query, message);
                then(item, error);
            },
            query);
    });
    EXPECT_EQ(status, ZorvFriends::FriendAddStatus::Requested);
    Json accept;
    accept["user"] = Zorv::UserID();
    EXPECT_EQ(bob.Ask("FriendsAdd", accept)["statusID"], Json(6));

    Zorv::Notification().UpdateFriendsList();
    Run([] { return !Zorv::Friends().Friends().empty(); });
    EXPECT_TRUE(Zorv::Friends().IsFriend(query));
    Restart();
    Zorv::Friends().LoadPrefs();
    EXPECT_TRUE(Zorv::Friends().IsFriend(query)) << "known before the backend has answered";
}

TEST_F(ClientTest, WhatFoundNoNetworkArrivesLater)
{
    SignUp();
    server.End(SIGKILL);
    auto save = [](const char* color) {
        GameData::serverApi().ProfileSetCustomisation()->Call(Json::Object{{"type", "colour"}, {"id", color}});
    };
    save("color_blue");
    save("color_white"); // only the last one counts
    int match = Waiting;
    GameData::serverApi().GameEnd()->Call([&](const DServerApi&, int error) { match = error; },
                                          Json::Object{{"key", "lost"}});
    Run([&] { return match != Waiting; });
    EXPECT_TRUE(ZorvErrorCodeUtil::IsOffline(match));
    EXPECT_EQ(CachedPrefs::Get("cache_callsCount", 0), 2);

    server.Start();
    Restart();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    EXPECT_EQ(Zorv::User().Customization().Color().id, "color_white");
    EXPECT_EQ(CachedPrefs::Get("cache_callsCount", 0), 0);
}

TEST_F(ClientTest, SecretsAreNeverWrittenDown)
{
    server.End(SIGKILL);
    for (int i = 0; i < 3; ++i) Zorv::LoginZorv("somebody", "correct horse", {});
    Run([] { return !Server::IsBusy(); });
    EXPECT_EQ(CachedPrefs::Get("queue_callsCount", 0), 0);
    EXPECT_EQ(CachedPrefs::Get("cache_callsCount", 0), 0);
}

// It accepts the line and never answers.
TEST_F(ClientTest, ASilentServerHoldsNobodyUp)
{
    LocalSocket silent(SOCK_STREAM);
    listen(silent.number, 5);
    Config::SetServer("127.0.0.1:" + std::to_string(silent.port));
    int init = Waiting, friends = Waiting;
    Zorv::InitUserAndServer([&](const DServerApi&, int error) { init = error; });
    GameData::serverApi().FriendsList()->Call([&](const DServerApi&, int error) { friends = error; }, Json::List());
    Run([&] { return friends != Waiting; }, 1);
    EXPECT_EQ(friends, FIRST_SESSION_INIT_REQUIRED);
    EXPECT_EQ(init, Waiting);
}

TEST_F(ClientTest, AnotherDeviceTakesTheSessionOver)
{
    SignUp();
    ZorvUserAccount& account = Zorv::User().Account();
    account.SetFlow(ZorvUserAccount::UserFlow::AddPassword);
    int step = Waiting;
    account.ResetPassword([&](int result) { step = result; }, "correct horse");
    Run([&] { return step != Waiting; });

    TestGame tablet(server.port, "tablet");
    tablet.Start();
    Json login;
    login["age"] = 22;
    login["name"] = Zorv::DisplayName();
    login["password"] = "correct horse";
    const Json signedIn = tablet.Ask("SessionLogin", login);
    ASSERT_FALSE(signedIn.Find("error"));

    int questions = 0, answers = 0;
    EventToken token = Server::SessionTakenOver.Add([&] { ++questions; });
    auto count = [&](const DServerApi&, int error) { answers += error == SUCCESS; };
    GameData::serverApi().FriendsList()->Call(count, Json::List());
    GameData::serverApi().NewsGet()->Call(count, Json::List());
    Run([&] { return questions > 0 && !Server::IsBusy(); });
    EXPECT_EQ(questions, 1) << "for both";
    EXPECT_EQ(answers, 0);
    Server::AnswerTakenOver(true);
    Run([&] { return answers == 2; });
}
