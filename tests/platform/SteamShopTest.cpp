/*
 * Checks how a game's details are read from an answer, and that a SteamWebAPI object takes one
 * question, reports its failure and then vanishes.
 */
#include "LocalSocket.h"
#include "engine/scene/Loop.h"
#include "engine/scene/Object.h"
#include "platform/services/SteamWebAPI.h"
#include <fmt/format.h>
#include <gtest/gtest.h>

TEST(SteamShopTest, KnowsAnAnswerWithTheGame)
{
    EXPECT_EQ(SteamWebAPI::ReadAppDetails(7, R"({"7":{"success":true,"data":{"name":"Seven"}}})")->Write(),
              R"({"name":"Seven"})");
    // One unusable answer for each check: empty, not JSON, no object, another game's ID, no
    // success, data missing, data of the wrong type.
    for (const char* answer :
         {"", "busy", "[]", R"({"8":{"success":true,"data":{}}})", R"({"7":{"success":false,"data":{}}})",
          R"({"7":{"success":true}})", R"({"7":{"success":true,"data":[]}})"})
        EXPECT_FALSE(SteamWebAPI::ReadAppDetails(7, answer)) << answer;
}

TEST(SteamShopTest, AsksOneQuestionAndGoes)
{
    const LocalSocket closed(SOCK_STREAM); // nobody listens
    SteamWebAPI::API_BASE = fmt::format("http://127.0.0.1:{}", closed.port);
    Ref<SteamWebAPI> shop = SteamWebAPI::CreateNew("shop");
    std::string told;
    const auto tell = [&told](uint32_t id, bool success, const Json&) { told += fmt::format("{} {}, ", id, success); };
    shop->CallAppDetails(1, tell, 5);
    shop->CallAppDetails(2, tell, 5);
    EXPECT_EQ(told, "2 false, ") << "the first one goes on";
    // The sleep gives the connection real time, about five seconds at most; the loop ends early
    // once the Ref is empty.
    for (int i = 0; i < 500 && shop; ++i) {
        usleep(10'000);
        Loop::Step(0.01);
    }
    EXPECT_EQ(told, "2 false, 1 false, ");
    EXPECT_FALSE(shop);
}
