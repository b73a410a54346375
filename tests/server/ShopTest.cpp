/*
 * Checks the shop against the catalogue and against the number of matches played, in-process and
 * for account 1. Ask runs an operation's handler and returns its Json, Play counts finished
 * matches, and the shop turns these into gems that wait until ShopTrade fetches them. The
 * fixture's services are new for each test, so the order of Play and Ask within a test decides
 * what is waiting.
 */
#include "TestServices.h"
#include "data/DMapPack.h"
#include "server/Catalogue.h"
#include <gtest/gtest.h>
#include <set>

namespace {
class ShopTest : public testing::Test {
protected:
    // Goes straight to the handler. std::get throws if that returns something other than a Json,
    // so a refusal is tested with services.Ask, which gives the code.
    Json Ask(const std::string& operation, const Json& data = Json::Object{})
    {
        Request request;
        request.data = data;
        request.time = Services::Now();
        request.account = 1;
        return std::get<Json>(services.all.operations.Find(operation)->handler(request));
    }
    void Play(int matches)
    {
        for (int i = 0; i < matches; ++i) services.all.statistics.Count({1, 2, {}}, "Single Player", false);
    }
    TestServices services{1};
};
} // namespace

// Bought, earned, or given to everybody. Packs without boards have nothing to play with.
TEST_F(ShopTest, EverythingInTheCatalogueCanBeHad)
{
    std::set<std::string> had;
    // Gems are no thing of the catalogue and are passed over. A failed ASSERT_TRUE leaves this
    // lambda, not the test, so further items are still looked at.
    auto note = [&](const Json& item) {
        const std::string reference = Text(item["reference"]);
        if (Text(item["type"]) == "gem") return;
        ASSERT_TRUE(Catalogue::Find(reference)) << reference;
        EXPECT_EQ(Catalogue::Find(reference)->kind, Text(item["type"])) << reference;
        had.insert(reference);
    };
    const Json data = [&] {
        Json all;
        services.all.shop.AddTo(all, 1);
        return all;
    }();
    for (const auto& [kind, things] : data["purchasable"].Members())
        for (const auto& [id, entries] : things.Members()) had.insert(id);
    for (const Json& offer : data["shop"]["offers"].Items())
        for (const Json& item : offer["contents"].Items()) note(item);
    for (const Json& pack : data["shop"]["mapPacks"].Items())
        for (const Json& bonus : pack["bonus"].Items()) note(bonus["content"]);
    for (const Json& milestone : services.all.content["milestones"]["milestone"].Items())
        for (const Json& item : milestone["rewards"].Items()) note(item);

    // Boards are collected from the packs that can be had, since a pack nobody can get is fine as
    // long as its boards come with another one.
    std::set<std::string_view> playable;
    for (const Catalogue::Thing& thing : Catalogue::All())
        if (const auto* pack = dynamic_cast<const DMapPack*>(thing.row))
            if (had.contains(std::string(pack->id)) || services.all.possessions.Owns(1, pack->id))
                for (const DMap* map : pack->GetMaps()) playable.insert(map->id);
    for (const Catalogue::Thing& thing : Catalogue::All()) {
        if (const auto* pack = dynamic_cast<const DMapPack*>(thing.row)) {
            for (const DMap* map : pack->GetMaps())
                EXPECT_TRUE(playable.contains(map->id) || pack->id == "mapPack_enchantedRealm") << map->id;
        } else if (thing.kind != "emote") { // those are drawn for the store's weeks and days
            EXPECT_TRUE(had.contains(std::string(thing.row->id)) || services.all.possessions.Owns(1, thing.row->id))
                << thing.row->id;
        }
    }
}

TEST_F(ShopTest, PayForMatchesAddsUpAndIsTakenOnce)
{
    auto waiting = [&] { return Ask("ShopGetItems")["gems"]; };
    EXPECT_TRUE(waiting().Items().empty());
    Play(11);
    ASSERT_EQ(waiting().Items().size(), 2u);
    // The amounts fit 40 gems for two matches: 11 matches hold five pairs, 5 * 40 = 200. The odd
    // one isn't lost, as the twelfth match completes a pair and brings the 40 below.
    EXPECT_EQ(waiting().Items()[0]["content"]["amount"], Json(200));
    const Json trade = Json::Object{{"scheduleID", 201}, {"cost", 0}, {"source", 1}};
    const Json answer = Ask("ShopTrade", trade);
    EXPECT_EQ(answer["gems"], Json(200));
    EXPECT_EQ(answer["shop"]["gems"].Items()[0]["purchased"], Json(true)) << "its tile is there once more";
    EXPECT_TRUE(answer["shop"]["gems"].Items()[0]["price"].IsNull());
    ASSERT_EQ(waiting().Items().size(), 1u);
    EXPECT_EQ(services.Ask(1, "ShopTrade", trade), 4501);
    Play(1);
    EXPECT_EQ(waiting().Items()[0]["content"]["amount"], Json(40));
}

// A device tells of its own matches, and could tell of any number.
TEST_F(ShopTest, ADaysPayHasAnEnd)
{
    Play(120);
    int64_t gems = 0;
    for (const Json& bundle : Ask("ShopGetItems")["gems"].Items()) gems += Whole(bundle["content"]["amount"]);
    // 2000 + 1200 + 800 = 4000 gems. At 40 for two matches, 120 would bring 60 payments, but 50
    // are made. The statistics still count all 120.
    EXPECT_EQ(gems, 50 * 40 + 10 * 120 + 2 * 400);
    EXPECT_EQ(services.all.statistics.Completed(1), 120);
}
