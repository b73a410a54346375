#include "RunningServer.h"
#include "TestServices.h"
#include "engine/base/Log.h"
#include "engine/base/SafeFile.h"
#include "server/Calls.h"
#include <atomic>
#include <chrono>
#include <csignal>
#include <fmt/format.h>
#include <future>
#include <gtest/gtest.h>
#include <thread>

namespace {
int64_t Now()
{
    using namespace std::chrono;
    return duration_cast<seconds>(system_clock::now().time_since_epoch()).count();
}

// A match alone against an AI player, as the game tells of it.
std::vector<std::pair<std::string, Json>> WonMatch(const std::string& key, int64_t player)
{
    Json match = Json::Object{{"key", key}, {"type", 1}, {"gameConfig", "custom_classic"}};
    Json end = Json::Object{{"key", key}, {"playerID_1", player}, {"position_1", 1}};
    return {{"GameCreate", match}, {"GameStart", Json::Object{{"key", key}}}, {"GameEnd", end}};
}
} // namespace

TEST(BooksTest, RewardsWaitUntilTheGameHasShownThem)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    const int64_t player = game.CreateAccount()["userID"].To<int64_t>().value();
    for (auto& [operation, data] : WonMatch("one", player)) game.Ask(operation, data);
    EXPECT_NE(game.Ask("SessionUpdateTimes")["messages"], Json(0));

    Json rewards = game.Ask("SessionWhoAmI")["tradesToConfirm"];
    ASSERT_EQ(rewards.Items().size(), 3u); // the first match, and the first win: dice and gems
    for (const Json& reward : rewards.Items()) {
        Json confirm;
        for (const char* key : {"type", "date", "sourceRef", "reference", "amount"})
            if (reward.Find(key)) confirm[key] = reward[key];
        game.Ask("ShopConfirm", confirm);
        game.Ask("ShopConfirm", confirm); // the first answer got lost
    }
    Json data = game.Ask("SessionWhoAmI");
    EXPECT_EQ(data["gems"], Json(150));
    EXPECT_EQ(data["trades"]["dice"], Json(Json::List{"dice_classicDefault_base_red", "dice_vintageRed_base_red"}));
    EXPECT_TRUE(data["tradesToConfirm"].Items().empty());
}

TEST(BooksTest, WhatAGameDidAloneComesLateAndCountsOnce)
{
    RunningServer server;
    TestGame game(server.port, "tablet");
    const int64_t player = game.CreateAccount()["userID"].To<int64_t>().value();
    auto calls = WonMatch("one", player);
    calls.insert(calls.begin() + 1, {"NoSuchCall", Json(Json::Object{})}); // what can't be done holds up nothing
    EXPECT_EQ(game.Push(calls, Now() - 5000), Json(Json::Object{}));
    game.Push(calls, Now() - 5000);
    game.Push({{"SessionLogout", Json(Json::Object{})}}, Now() - 5000); // older than this sign-in
    const int64_t yesterday = Now() / 86400 * 86400 - 86400;            // no game keeps such a call
    game.Push({{"ShopClaim", Json::Object{{"date", yesterday}, {"slot", 1}, {"cost", 0}}}}, yesterday + 1);
    EXPECT_EQ(game.Ask("SessionWhoAmI")["gems"], Json(0));
    std::vector<std::pair<std::string, Json>> many;
    for (const char* key : {"two", "three", "four", "five"})
        for (const auto& call : WonMatch(key, player)) many.push_back(call);
    EXPECT_EQ(game.Push(many, Now())["error"], Json(0)) << "no game sends so many at once";
    Json statistics = game.Ask("StatsUser", Json::Object{{"user", player}});
    EXPECT_EQ(statistics["gamesCompleted"], Json(1));
}

TEST(BooksTest, WhatWasPlayedDuringMaintenanceCountsAfterIt)
{
    const std::string content = testing::TempDir() + "/content", settings = content + "/server.toml";
    std::filesystem::remove_all(content);
    std::filesystem::copy(SourceFolder() + "/server/content", content);
    const std::string usual = SafeFile::Read(settings).value();
    RunningServer server({"--content", content});
    TestGame game(server.port, "tablet");
    const int64_t player = game.CreateAccount()["userID"].To<int64_t>().value(), now = Now();
    auto maintain = [&](int64_t ends) {
        server.End(SIGTERM);
        SafeFile::Write(settings,
                        fmt::format("maintenanceStarts = {}\nmaintenanceEnds = {}\n{}", now - 1000, ends, usual));
        server.Start();
        game.Hang();
    };
    maintain(now + 1000);
    EXPECT_EQ(game.Push(WonMatch("one", player), now - 500)["error"], Json(13)) << "so the game keeps them";
    maintain(now - 100);
    EXPECT_EQ(game.Push(WonMatch("one", player), now - 500), Json(Json::Object{}));
    EXPECT_EQ(game.Ask("StatsUser", Json::Object{{"user", player}})["gamesCompleted"], Json(1));
}

// An empty answer has the game send the call again.
TEST(BooksTest, AFullDiskIsToldAtOnce)
{
    TestServices services(0);
    Calls calls(services.all);
    auto ask = [&] {
        auto answer = std::make_shared<std::promise<std::string>>();
        calls.Post({"SessionInit", "", Des56Bit::Encrypt(R"({"c":"tablet"})", ""), "127.0.0.1", true},
                   [answer](std::string text) { answer->set_value(std::move(text)); });
        std::future<std::string> coming = answer->get_future();
        return coming.wait_for(std::chrono::seconds(10)) == std::future_status::ready ? coming.get() : "none";
    };
    auto allowPages = [&](int most) {
        calls.Post([&services, most] { services.all.books.Do(fmt::format("PRAGMA max_page_count = {}", most)); });
    };
    allowPages(1);
    std::string answer;
    for (int i = 0; i < 200 && (i == 0 || answer.size() > 4); ++i) answer = ask();
    EXPECT_EQ(answer, "");
    EXPECT_EQ(ask(), "");
    allowPages(1'000'000);
    EXPECT_GT(ask().size(), 4u);
}

// Anybody can send them, again and again.
TEST(BooksTest, RefusedLateCallsDontFillTheLog)
{
    TestServices services(0);
    Calls calls(services.all);
    const std::string late = Des56Bit::Encrypt("{}", "");
    const std::string push =
        Des56Bit::Encrypt(R"({"c":"tablet","data":[{"name":"GameEnd","timestamp":1,"data":")" + late + "\"}]}", "");
    std::vector<std::string> lines;
    const Log::Sink usual = Log::SetSink([&](const Log::Line& line) { lines.push_back(line.text); });
    for (int i = 0; i < 50; ++i) calls.Post({"pushCache", "", push, "127.0.0.1", true}, [](std::string) {});
    calls.Finish();
    Log::SetSink(usual);
    EXPECT_EQ(lines, std::vector<std::string>{"A late GameEnd was refused with 32"});
}

// It is killed at any moment, fifty times. What it has answered is there, and what a game sends again counts once.
TEST(BooksTest, AKilledServerLosesNothingThatItAnswered)
{
    RunningServer server;
    const int games = 4;
    std::vector<TestGame> players;
    std::vector<int64_t> ids;
    std::vector<int> told(games);
    for (int i = 0; i < games; ++i) {
        players.emplace_back(server.port, fmt::format("device {}", i));
        ids.push_back(players.back().CreateAccount()["userID"].To<int64_t>().value());
    }
    std::atomic<int> answers = 0;
    for (int round = 0; round < 50; ++round) {
        const int until = answers + 1 + round * 7 % 30;
        std::vector<std::thread> playing;
        for (int i = 0; i < games; ++i)
            playing.emplace_back([&, i] {
                try {
                    while (true) {
                        for (auto& [operation, data] : WonMatch(fmt::format("{} {}", i, told[i]), ids[i]))
                            players[i].Ask(operation, data), ++answers;
                        ++told[i];
                    }
                } catch (const std::exception&) { // its line broke; it goes on with the same match
                }
            });
        while (answers < until) std::this_thread::sleep_for(std::chrono::microseconds(100));
        server.End(SIGKILL);
        for (std::thread& one : playing) one.join();
        server.Start();
    }
    for (int i = 0; i < games; ++i) {
        players[i].Hang();
        Json statistics = players[i].Ask("StatsUser", Json::Object{{"user", ids[i]}});
        // The last match may have counted without an answer.
        const int counted = *statistics["gamesWon"].To<int>();
        EXPECT_TRUE(counted == told[i] || counted == told[i] + 1) << counted << " of " << told[i];
        EXPECT_GT(told[i], 0);
    }
}

TEST(BooksTest, WhoAsksForMuchTakesTurns)
{
    std::string done;
    std::promise<void> begin;
    WorkThread thread;
    thread.Post([&] { begin.get_future().wait(); });
    for (char one : std::string_view("aaabbc")) thread.Post([&done, one] { done += one; }, std::string(1, one));
    thread.Post([&] { done += '!'; });
    begin.set_value();
    thread.Finish();
    EXPECT_EQ(done, "!abcaba");
}

TEST(BooksTest, ACodeThatIsLongOverHelpsNobody)
{
    const std::string content = testing::TempDir() + "/codes";
    std::filesystem::remove_all(content);
    std::filesystem::copy(SourceFolder() + "/server/content", content);
    std::string codes;
    for (int days : {2, 20})
        codes += fmt::format("[[code]]\ncode = \"DAYS{}\"\nuntil = {}\nrewards = [{{ type = \"gem\", amount = {} }}]\n",
                             days, Now() - days * 86400, days);
    SafeFile::Write(content + "/codes.toml", codes);
    RunningServer server({"--content", content});
    TestGame game(server.port, "tablet");
    game.CreateAccount();
    for (const char* code : {"DAYS2", "DAYS20"}) // entered in time, as the game says
        game.Push({{"SessionRedeemCode", Json::Object{{"code", code}}}}, Now() - 30 * 86400);
    const Json rewards = game.Ask("SessionWhoAmI")["tradesToConfirm"];
    ASSERT_EQ(rewards.Items().size(), 1u);
    EXPECT_EQ(rewards.Items()[0]["amount"], Json(2));
}
