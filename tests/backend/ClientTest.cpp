/*
 * Plays the client against a real server through restarts, log-outs, lost connections and a second
 * device. Calls that find no network are kept in the preferences and sent again later, and most
 * tests check that nothing is lost, doubled or overwritten by an older answer on the way. Some
 * kill the server process, others put a socket in its place that accepts connections and stays
 * silent. The preferences outlive a Restart, which is how a test sees what the client wrote down.
 */
#include "ClientFixture.h"
#include "LocalSocket.h"
#include "backend/ZorvNotification.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvCustomization.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/matches/ZorvStats.h"
#include "backend/social/ZorvChat.h"
#include "backend/social/ZorvFriends.h"
#include "backend/social/ZorvPlayerData.h"
#include "core/device/Telemetry.h"
#include "engine/base/Clock.h"
#include "engine/base/Preferences.h"
#include "engine/base/SafeFile.h"
#include <fmt/format.h>
#include <map>
#include <random>
#include <set>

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
    int step = waiting;
    account.ResetPassword([&](int result) { step = result; }, "correct horse");
    Run([&] { return step != waiting; });
    EXPECT_EQ(step, ACCOUNT_SUCCESS);
    EXPECT_TRUE(account.HasPassword());

    // Nobody waits for this call here; Restart does, by running until the server isn't busy.
    Zorv::Customization().Save(ZorvCustomization::CategoryType::Color, "color_white");
    Restart();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    EXPECT_EQ(Zorv::UserID(), id);

    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);
    EXPECT_FALSE(Zorv::IsLoggedIn());
    // With a new device ID the server can't recognize the device, so the name and password have to
    // do it.
    Settings::ResetDeviceID();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    auto login = [&](const std::string& password) {
        return Ask([&](Zorv::Completion then) { Zorv::LoginZorv(name, password, std::move(then)); });
    };
    EXPECT_EQ(login("wrong"), FAILED_TO_LOGIN);
    EXPECT_EQ(login("correct horse"), SUCCESS);
    EXPECT_EQ(Zorv::UserID(), id);
    // The choice was saved before the log-out, so here it comes back with the account.
    EXPECT_EQ(Zorv::User().Customization().Color().id, "color_white");
}

TEST_F(ClientTest, WhoLeavesBeforeTheServerKnowsStaysSignedOut)
{
    SignUp();
    LocalSocket silent(SOCK_STREAM);
    // Connections are taken by the system, but no one accepts or answers them, so the log-out is
    // never confirmed.
    listen(silent.number, 5);
    Config::SetServer("127.0.0.1:" + std::to_string(silent.port));
    Zorv::Logout({});
    Server::Close();
    Config::SetServer(server.address);
    Server::Init();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    // The server still takes the player for signed in. The client must have written down the
    // log-out and not let the new session bring the account back.
    EXPECT_FALSE(Zorv::IsLoggedIn());

    Zorv::SetAge(22);
    EXPECT_EQ(Ask(Zorv::CreateZorvAccountFast), SUCCESS);
    Restart();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    EXPECT_TRUE(Zorv::IsLoggedIn()) << "it concerned that one time";
}

// The next player of a device finds it as it was before the former one came.
TEST_F(ClientTest, WhoSignsOutLeavesNothingBehind)
{
    const std::string file = server.folder + "/preferences.json";
    Preferences::Open(file);
    // Writes the preferences out first, so the file holds the latest changes, and decrypts the
    // values to compare plain texts.
    const auto stored = [&file] {
        Preferences::SaveNow();
        std::map<std::string, std::string> texts;
        for (const auto& [key, text] : Json::Read(SafeFile::Read(file).value()).Members())
            texts[key] = Des56Bit::Decrypt(*text.As<std::string>());
        return texts;
    };
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    Zorv::ResetUserAndProgress();
    // Taken after a first session without an account, so what such a session leaves is part of the
    // comparison.
    const auto before = stored();

    SignUp();
    Settings::SetColorblindMode(ColorblindMode::Tritanopia);
    Settings::SetTerritoryNames(false);
    EXPECT_EQ(Ask([](Zorv::Completion then) { Zorv::UpdateUserSettings(std::move(then), true); }), SUCCESS);
    EXPECT_EQ(Ask([](Zorv::Completion then) { Zorv::Stats().UpdateUserStats(std::move(then)); }), SUCCESS);
    Settings::SetOfflineGameSaveState("a match");
    Settings::StoreLastOnlineGame("a room");
    Settings::SetFilterGameMode(FilterGameMode::CapitalConquest);
    Settings::SetNewsUnreadCount(3);
    Zorv::Friends().SetFriends({ZorvPlayerData::Unknown()});
    Zorv::Chat().GetActiveEmojis();
    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);

    // These keys belong to the device and not to the player, so they may be new or changed.
    const std::set<std::string> ofDevice = {
        "session",          "Logout_UserID",    "ZorvMaps_FreeMapTimestamp", "lastOnlineGameSetupType",
        "cache_callsCount", "queue_callsCount", "canRequestNotifications",   "hasSeenStrangersModeMessage"};
    // Goes through what is there afterwards: a key must be known and hold its old text. One that
    // has disappeared is no fault.
    for (const auto& [key, text] : stored()) {
        const auto found = before.find(key);
        EXPECT_TRUE(ofDevice.contains(key) || (found != before.end() && found->second == text)) << key << ": " << text;
    }
}

TEST_F(ClientTest, ADamagedSessionIsReplaced)
{
    // One session has a line break in it and the other is 100,000 characters long. Neither may
    // keep the client from getting a session.
    for (const std::string& damaged : {std::string("line\r\nX-Other: y"), std::string(100'000, 'x')}) {
        Settings::SetSession(damaged);
        Restart();
        EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    }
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
                // The status is worked out before the answer is passed on to Ask, so it is set
                // when Ask returns.
                status = ZorvFriends::GetAddFriendStatus(item, error, query, message);
                then(item, error);
            },
            query);
    });
    EXPECT_EQ(status, ZorvFriends::FriendAddStatus::Requested);
    Json accept;
    accept["user"] = Zorv::UserID();
    // Bob asks for the player who has already asked for him, and that makes them friends.
    EXPECT_EQ(bob.Ask("FriendsAdd", accept)["statusID"], Json(6));

    Zorv::Notification().UpdateFriendsList();
    Run([] { return !Zorv::Friends().Friends().empty(); });
    EXPECT_TRUE(Zorv::Friends().IsFriend(query));
    Restart();
    // The list comes from the preferences; no session has been opened since the restart.
    Zorv::Friends().LoadPrefs();
    EXPECT_TRUE(Zorv::Friends().IsFriend(query)) << "known before the backend has answered";
}

TEST_F(ClientTest, WhatFoundNoNetworkArrivesLater)
{
    SignUp();
    // The server is killed outright and can't say goodbye, so the client finds out by its failing
    // calls.
    server.End(SIGKILL);
    using enum ZorvCustomization::CategoryType;
    Zorv::Customization().Save(Color, "color_blue");
    Zorv::Customization().Save(Avatar, "AVATAR 5-M-IN");
    Zorv::Customization().Save(Color, "color_white"); // only the last one counts
    int match = waiting;
    GameData::serverApi().GameEnd()->Call([&](const DServerApi&, int error) { match = error; },
                                          Json::Object{{"key", "lost"}});
    Run([&] { return match != waiting; });
    EXPECT_TRUE(ZorvErrorCodeUtil::IsOffline(match));
    // Three of the four calls are kept: the avatar, the later colour and the end of the match. The
    // first colour was replaced by the second.
    EXPECT_EQ(CachedPrefs::Get("cache_callsCount", 0), 3);

    server.Start();
    Restart();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    Run([] { return Zorv::User().Customization().Color().id == "color_white"; });
    EXPECT_EQ(Zorv::User().Customization().Avatar().id, "AVATAR 5-M-IN");
    EXPECT_EQ(CachedPrefs::Get("cache_callsCount", 0), 0);
}

// It may come while the choice still waits behind it, or before what was chosen without a line has been sent.
TEST_F(ClientTest, AnOlderAnswerTakesNoChoiceBack)
{
    SignUp();
    const auto& calls = GameData::serverApi();
    // Makes four choices, each first in the client and then as a call to the server. DiscoverGames
    // is flipped, so it is true after the first round and false after the second.
    const auto choose = [&](const char* color, const char* country, eLanguage language) {
        Zorv::User().Customization().UpdateContent(GameData::playerColor().Item(color));
        Zorv::Customization().Save(ZorvCustomization::CategoryType::Color, color);
        Zorv::SetCountry(country);
        calls.SessionSetCountry()->Call({}, Json::List{country});
        Zorv::SetLanguage(language);
        calls.SessionSetLanguage()->Call({}, Json::List{EnumUtil::ToString(language)});
        Zorv::SetDiscoverGames(!Zorv::DiscoverGames());
        Zorv::UpdateUserSettings({}, false);
    };
    const auto chosen = [] {
        return fmt::format("{} {} {} {}", Zorv::User().Customization().Color().id, Zorv::Country(),
                           EnumUtil::ToString(Zorv::Language()), Zorv::DiscoverGames());
    };
    std::string seen;
    const auto look = [&](const DServerApi&, int error) { seen = error == SUCCESS ? chosen() : "no answer"; };
    // Asked before the choices are made, so its answer still holds the old values. `look` reads
    // the client at the moment that answer has been taken in.
    Zorv::RefreshUserInfo(look);
    choose("color_white", "FR", eLanguage::fr);
    Run([&] { return !seen.empty(); });
    EXPECT_EQ(seen, "color_white FR fr true");
    // A second answer, asked for after the choices, must bring the same values from the server
    // itself.
    EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    EXPECT_EQ(chosen(), seen) << "the server knows it, too";

    server.End(SIGKILL);
    choose("color_blue", "DE", eLanguage::de);
    // Waits until the calls have failed and been put aside, so that the restart finds them in the
    // preferences.
    Run([] { return !Server::IsBusy(); });
    server.Start();
    Restart();
    Zorv::InitUserAndServer(look);
    seen.clear();
    Run([&] { return !seen.empty(); });
    EXPECT_EQ(seen, "color_blue DE de false");
    // The kept calls must have gone out as well, and their answers must leave the choices as they
    // are.
    Run([] { return !Server::IsBusy() && CachedPrefs::Get("cache_callsCount", 0) == 0; });
    EXPECT_EQ(chosen(), seen);
    Zorv::SetLanguage(eLanguage::en);
}

TEST_F(ClientTest, AGameThatBeganWithoutALineAnswersTheFirstQuestion)
{
    SignUp();
    const auto news = [](Zorv::Completion then) {
        GameData::serverApi().NewsGet()->Ask(std::move(then), Json::List());
    };
    server.End(SIGKILL);
    Restart();
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), CALL_ERROR_NOTSURE);
    EXPECT_EQ(Ask(news), FIRST_SESSION_INIT_REQUIRED);
    server.Start();
    // The test doesn't open a session again; the client has to do so itself before it can put this
    // question.
    EXPECT_EQ(Ask(news), SUCCESS);
}

TEST_F(ClientTest, WhatIsAskedWhileTheAccountIsMadeIsAnswered)
{
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), SUCCESS);
    Zorv::SetAge(22);
    Zorv::CreateZorvAccountFast({});
    const auto news = [](Zorv::Completion then) {
        GameData::serverApi().NewsGet()->Ask(std::move(then), Json::List());
    };
    // The question is put right behind the creation of the account, without waiting for it. When
    // its answer comes, the player is signed in.
    EXPECT_EQ(Ask(news), SUCCESS);
    EXPECT_TRUE(Zorv::IsLoggedIn());
}

// Neither while a log-in waits behind other calls nor after it has failed.
TEST_F(ClientTest, SecretsAreNeverWrittenDown)
{
    LocalSocket silent(SOCK_STREAM);
    listen(silent.number, 5);
    Config::SetServer("127.0.0.1:" + std::to_string(silent.port));
    // Looks through the first 30 places of both lists, the waiting calls and the kept ones. The
    // test makes 1 + 10 * 2 = 21 calls, so they fit.
    auto isWritten = [](std::string_view text) {
        for (const char* list : {"queue", "cache"})
            for (int i = 0; i < 30; ++i)
                if (CachedPrefs::Get(fmt::format("{}_call_data_{}", list, i), "").find(text) != text.npos) return true;
        return false;
    };
    int login = waiting;
    Zorv::InitUserAndServer({});
    for (int i = 0; i < 10; ++i) {
        GameData::serverApi().GameLeave()->Call(Json::Object{{"key", "harmless"}});
        Zorv::LoginZorv("somebody", "correct horse", [&](const DServerApi&, int error) { login = error; });
    }
    // Shows that the waiting calls are written down and that the search finds them; without it the
    // next check would prove nothing.
    EXPECT_TRUE(isWritten("harmless"));
    EXPECT_FALSE(isWritten("correct horse"));
    // Steps of a whole second let the time-outs of the silent server pass quickly.
    Run([&] { return login != waiting; }, 1);
    EXPECT_EQ(login, FIRST_SESSION_INIT_REQUIRED);
    EXPECT_TRUE(isWritten("harmless"));
    EXPECT_FALSE(isWritten("correct horse"));
}

TEST_F(ClientTest, AServerWithAnotherKeyIsNotBelieved)
{
    struct Analytics : Telemetry {
        std::string seen;
        void SendEvent(std::string_view name, const Parameters& parameters) override
        {
            // Each event replaces the one before, so the last one is compared.
            seen = name;
            for (const auto& [key, value] : parameters)
                seen += fmt::format(" {}={}", key, value.To<std::string>().value());
        }
    } analytics;
    Telemetry::Set(&analytics);
    // This is the address of the running server, but the key behind the slash isn't its own.
    Config::SetServer("127.0.0.1:" + std::to_string(server.port) + "/" + std::string(64, 'a'));
    EXPECT_EQ(Ask(Zorv::InitUserAndServer), CALL_ERROR_NOTSURE);
    // The listener is a local object and has to be taken out before it goes.
    Telemetry::Set(nullptr);
    EXPECT_EQ(analytics.seen, "KivoCallError ID=SessionInit Error=904");
}

// Matches are played while the server dies again and again, now before it has heard a call, now before it has answered.
// --gtest_shuffle --gtest_repeat=20 has it die 200 times.
TEST_F(ClientTest, ADyingServerLosesNothing)
{
    constexpr int deaths = 10;
    std::mt19937 random(std::random_device{}());
    // From 0 to most - 1 milliseconds, so the server dies at a different moment of the exchange
    // each time.
    auto milliseconds = [&](unsigned most) { return double(random() % most) / 1000; };
    // Measures real time and not the Loop's, because the server is a process of its own.
    auto runFor = [&](double seconds) {
        Stopwatch watch;
        Run([&] { return watch.Seconds() >= seconds; });
    };
    SignUp();
    const auto& calls = GameData::serverApi();
    int asked = 0, answered = 0, won = 0, streak = 0;
    std::string color;
    for (int i = 0; i < deaths; ++i) {
        auto call = [&](const DServerApi* operation, Json::Object data) {
            ++asked;
            operation->Call([&](const DServerApi&, int) { ++answered; }, std::move(data));
        };
        const bool isWon = random() % 2;
        won += isWon;
        // A lost match sets the streak back: won, won, lost, won gives three wins and a streak of
        // 1. Matches counted out of order would end with another number.
        streak = isWon ? streak + 1 : 0;
        color = i % 2 ? "color_white" : "color_blue";
        const std::string key = fmt::format("match {}", i);
        call(calls.GameCreate(), {{"key", key}, {"type", 1}});
        call(calls.FriendsList(), {});
        call(calls.GameStart(), {{"key", key}});
        call(calls.ProfileSetCustomisation(), {{"type", "colour"}, {"id", color}});
        call(calls.GameEnd(), {{"key", key}, {"playerID_1", Zorv::UserID()}, {"position_1", isWon ? 1 : 2}});
        call(calls.NewsGet(), {});
        runFor(milliseconds(60));
        server.End(SIGKILL);
        runFor(milliseconds(20));
        server.Start();
        // All six calls of this round must have been answered before the next one starts, whether
        // the server died before or after it heard them.
        Run([&] { return answered == asked; });
    }
    EXPECT_EQ(answered, asked) << "each caller hears once";
    EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    Run([] { return !Server::IsBusy(); });
    EXPECT_EQ(CachedPrefs::Get("cache_callsCount", 0), 0);
    EXPECT_EQ(CachedPrefs::Get("queue_callsCount", 0), 0);
    // The last round has i = 9, so the white colour must be the one that stays.
    EXPECT_EQ(Zorv::User().Customization().Color().id, color);
    EXPECT_EQ(Ask([](Zorv::Completion then) { Zorv::Stats().UpdateUserStats(std::move(then)); }), SUCCESS);
    // A call whose answer was lost is sent again, and the server may not count that match twice.
    EXPECT_EQ(Zorv::Stats().Game().GamesCompleted(), deaths) << "each match counts once";
    EXPECT_EQ(Zorv::Stats().Game().GamesWon(), won);
    EXPECT_EQ(Zorv::Stats().Game().WinStreak(), streak) << "in their order";
}

// It accepts the line and never answers.
TEST_F(ClientTest, ASilentServerHoldsNobodyUp)
{
    LocalSocket silent(SOCK_STREAM);
    listen(silent.number, 5);
    Config::SetServer("127.0.0.1:" + std::to_string(silent.port));
    int init = waiting, friends = waiting;
    Zorv::InitUserAndServer([&](const DServerApi&, int error) { init = error; });
    GameData::serverApi().FriendsList()->Call([&](const DServerApi&, int error) { friends = error; }, Json::List());
    // Steps of a second bring the time-out on early. The friends call is turned away for want of a
    // session while the one that opens it is still unanswered.
    Run([&] { return friends != waiting; }, 1);
    EXPECT_EQ(friends, FIRST_SESSION_INIT_REQUIRED);
    EXPECT_EQ(init, waiting);
}

TEST_F(ClientTest, AnotherDeviceTakesTheSessionOver)
{
    SignUp();
    ZorvUserAccount& account = Zorv::User().Account();
    account.SetFlow(ZorvUserAccount::UserFlow::AddPassword);
    int step = waiting;
    account.ResetPassword([&](int result) { step = result; }, "correct horse");
    Run([&] { return step != waiting; });

    TestGame tablet(server.port, "tablet");
    // A second client signs in to the same account and thereby takes the session from the first.
    tablet.Start();
    Json login;
    login["age"] = 22;
    login["name"] = Zorv::DisplayName();
    login["password"] = "correct horse";
    const Json signedIn = tablet.Ask("SessionLogin", login);
    ASSERT_FALSE(signedIn.Find("error"));

    // Gems the first client knows nothing of. When they show up there, it has fetched the player's
    // data anew.
    const Json kit = tablet.Ask("ShopTrade", Json::Object{{"scheduleID", 101}, {"cost", 0}, {"source", 1}});
    ASSERT_GT(kit["gems"].To<int>().value_or(0), 0);

    int questions = 0, answers = 0;
    EventToken token = Server::SessionTakenOver.Add([&] { ++questions; });
    // Counts successes only, so calls that were turned away would not look answered.
    auto count = [&](const DServerApi&, int error) { answers += error == SUCCESS; };
    GameData::serverApi().FriendsList()->Call(count, Json::List());
    GameData::serverApi().NewsGet()->Call(count, Json::List());
    Run([&] { return questions > 0 && !Server::IsBusy(); });
    EXPECT_EQ(questions, 1) << "for both";
    EXPECT_EQ(answers, 0);
    // Takes the session back. Both calls have been waiting for this decision and now go through.
    Server::AnswerTakenOver(true);
    Run([&] { return answers == 2 && Zorv::User().Info().Gems() > 0; });

    // Who leaves it to the other device isn't asked again on the way out.
    tablet.Ask("SessionActive");
    int news = waiting;
    GameData::serverApi().NewsGet()->Call([&](const DServerApi&, int error) { news = error; }, Json::List());
    Run([&] { return questions == 2; });
    Server::AnswerTakenOver(false);
    // Declining answers the waiting call at once, without another step.
    EXPECT_EQ(news, SESSION_INACTIVE);
    // Later calls are refused in the same way and don't raise the question again.
    EXPECT_EQ(
        Ask([](Zorv::Completion then) { GameData::serverApi().FriendsList()->Call(std::move(then), Json::List()); }),
        SESSION_INACTIVE);
    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);
    EXPECT_EQ(questions, 2);
}
