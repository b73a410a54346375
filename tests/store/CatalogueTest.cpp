/*
 * Reads shops written as JSON and checks the entries, prices and order that the store makes of
 * them, without a server. Parse turns relative times into Unix seconds and hands the text to
 * ParseShop, which fills the sections; Ids then gives the order in which a section shows its
 * entries. Log lines are caught in told, so a test can see what the store complained about.
 * Whether an entry was seen lies in the preferences, which the fixture empties before and after.
 */
#include "backend/Zorv.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "store/ZorvStore.h"
#include <fmt/format.h>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
constexpr int64_t day = 86400;

class CatalogueTest : public testing::Test {
protected:
    CatalogueTest()
    {
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        store.Initialize();
        former = Log::SetSink([this](const Log::Line& line) { told.push_back(line.text); });
    }
    ~CatalogueTest() override
    {
        // The sink in use holds this, so it has to be replaced before the fixture is gone.
        Log::SetSink(former);
        CachedPrefs::DeleteAll();
    }

    // In the JSON, "@-2" is two days ago.
    void Parse(std::string shop)
    {
        // With now at 1000000, "@-2" gives days -2 and length 2, so three characters, the @ among
        // them, become 827200. Every @ is taken for a time, so no other text may contain one, and
        // stod throws if no number follows. The digits put in hold no @, so the loop ends.
        for (std::size_t at; (at = shop.find('@')) != shop.npos;) {
            std::size_t length = 0;
            const double days = std::stod(shop.substr(at + 1), &length);
            shop.replace(at, length + 1, std::to_string(now + int64_t(days * day)));
        }
        store.ParseShop(Json::Read(shop));
    }
    static std::vector<int> Ids(const ZorvStoreSection& section)
    {
        std::vector<int> ids;
        for (const auto& item : section.Items()) ids.push_back(item->ID());
        return ids;
    }

    // Read once, so the times within a test share one base even if a second passes in between.
    const int64_t now = NetworkTime::UtcNow().UnixSeconds();
    std::vector<std::string> told;
    Log::Sink former;
    ZorvStore store;
};
} // namespace

TEST_F(CatalogueTest, ReadsAnEntryAndMakesDoWithWhatIsMissing)
{
    Parse(R"({"offers":[
        {"id":7,"title":"Chest","source":1,"reward":"none","purchased":true,"price":{"currency":"gem","cost":1500},
         "value":2,"offerScreen":true,"screenBackground":7,"colour":"#FF0000","contents":[
            {"type":"gem","amount":100},{"type":"avatar","reference":"AVATAR 26-ALIEN"},{"type":"gem","amount":300},
            {"type":"color","reference":"color_red"}, 5]},
        null, {"id":8}]})");
    // The null between the two entries is passed over and doesn't spoil those around it.
    ASSERT_THAT(Ids(store.Offers()), ElementsAre(7, 8));
    const auto& chest = dynamic_cast<const ZorvStoreOffer&>(*store.Offers().Items()[0]);
    // The word none gives 0, while the entry without any reward further down gives -1.
    EXPECT_EQ(chest.RewardID(), 0);
    EXPECT_TRUE(chest.IsPurchased());
    EXPECT_EQ(chest.Price().GetFormattedCost(), "1,500");
    EXPECT_FALSE(chest.Price().CanAfford());
    // Of two gem contents with 100 and 300 it gives 300, neither the first nor the sum.
    EXPECT_EQ(chest.GetGemContentAmount(), 300);
    EXPECT_EQ(chest.Color(), glm::vec4(1, 0, 0, 1));
    ASSERT_TRUE(chest.OfferScreenBackground());
    // A number where a picture's name belongs still gives a picture object, with an empty source
    // instead of null.
    EXPECT_EQ(chest.OfferScreenBackground()->Source(), "");
    // The contents lose just the bare 5. The colour stays although GetData finds nothing for its
    // reference, and none of this is logged.
    ASSERT_EQ(chest.Contents().size(), 4u);
    const DContent* alien = GameData::avatars().Item("AVATAR 26-ALIEN");
    EXPECT_TRUE(chest.Contains(*alien));
    EXPECT_EQ(chest.Contents()[1].Rarity(), alien->rarity);
    EXPECT_EQ(chest.Contents()[3].GetTypeString(), "colour");
    EXPECT_FALSE(chest.Contents()[3].GetData());
    EXPECT_TRUE(told.empty()) << told.front();

    const ZorvStoreItem& bare = *store.Offers().Items()[1];
    EXPECT_EQ(bare.RewardID(), -1);
    // Without a price CanAfford is still true, so it doesn't tell whether an entry can be bought;
    // IsAvailable does.
    EXPECT_FALSE(bare.Price().IsAvailable());
    EXPECT_TRUE(bare.Price().CanAfford());
    EXPECT_TRUE(bare.Time().IsActive());
    EXPECT_TRUE(bare.Time().IsIndefinite());

    // Unlike color in the entry above, Colour is no known type. It falls back to MapPack and
    // leaves one line in the log.
    ZorvStoreContentItem unknown;
    unknown.Initialize(Json::Read(R"({"type":"Colour"})"));
    EXPECT_EQ(unknown.Type(), ContentItemType::MapPack);
    EXPECT_THAT(told, ElementsAre("[GetType] Invalid content item type: Colour"));
}

TEST_F(CatalogueTest, TheLastSaleThatMakesItCheaperCounts)
{
    struct Case {
        const char* sales;
        int cost, percentOff;
    };
    // The later of two running sales wins even if the earlier is cheaper: 3 and then 7 gives 7.
    // One off 8 is 12.5 percent, cut to 12. A sale at the full price is none, and in the last row
    // 4 counts because the sale at 2 starts tomorrow.
    for (const Case& one : {Case{"", 8, 0},
                            {R"({"cost":3},{"cost":7})", 7, 12},
                            {R"({"cost":8})", 8, 0},
                            {R"({"cost":4,"time":{"start":@-2,"end":@-1}})", 8, 0},
                            {R"({"cost":4,"time":{"start":@-2,"end":@1}},{"cost":2,"time":{"start":@1}})", 4, 50}}) {
        // Doubled braces are fmt's way to write a literal brace; the single pair takes the sales.
        // Parse replaces the @ times afterwards.
        Parse(fmt::format(R"({{"custom":[{{"price":{{"currency":"gem","cost":8,"sales":[{}]}}}}]}})", one.sales));
        const ZorvStorePrice& price = store.Customizations().Items().front()->Price();
        EXPECT_EQ(price.GetCost(), one.cost) << one.sales;
        EXPECT_EQ(price.HasActiveSale() ? price.GetActiveSale()->GetPercentOff(8) : 0, one.percentOff) << one.sales;
        EXPECT_EQ(store.HasSale(), one.cost < 8);
    }
}

TEST_F(CatalogueTest, EachSectionKnowsWhatItShowsAndInWhichOrder)
{
    const std::string times = R"([
        {"id":1,"time":{"start":@6.9,"comingSoon":true},"content":{"type":"gem","amount":500}},
        {"id":2,"time":{"start":@7.1,"comingSoon":true}}, {"id":3,"time":{"start":@2}},
        {"id":4,"time":{"start":@-2,"end":@-1}}, {"id":5,"time":{"start":@-2},"content":{"type":"gem","amount":100}},
        {"id":6,"content":{"type":"gem","amount":100}}, {"id":7,"content":{"type":"gem","amount":20}}])";
    Parse(fmt::format(R"({{"offers":{0},"daily":{0},"custom":{0},"gems":{0}}})", times));
    // Just what is on sale now: 1, 2 and 3 have yet to start and 4 has ended.
    EXPECT_THAT(Ids(store.Offers()), ElementsAre(5, 6, 7));
    // Daily deals stay as they were sent, ended and future ones included.
    EXPECT_THAT(Ids(store.DailyDeals()), ElementsAre(1, 2, 3, 4, 5, 6, 7));
    // What is on sale now comes first, then what is announced for the next seven days: 1 starts in
    // 6.9 days and is shown, 2 in 7.1 and isn't. 3 starts sooner but lacks comingSoon.
    EXPECT_THAT(Ids(store.Customizations()), ElementsAre(5, 6, 7, 1));
    // Sorted by amount, so 20 comes before the two with 100, which keep their order. 1 is
    // announced, but isn't shown here.
    EXPECT_THAT(Ids(store.Gems()), ElementsAre(7, 5, 6));
    EXPECT_TRUE(store.MapPacks().Items().empty());

    store.ParseShop(Json::Read(R"({"daily":[],"offers":{}})")); // the others stay, and so does what is no list
    EXPECT_EQ(store.DailyDeals().Items().size(), 0u);
    EXPECT_EQ(store.Offers().Items().size(), 3u);
    EXPECT_FALSE(store.HasParsingError());
}

TEST_F(CatalogueTest, MapPacksOnSaleComeFirstAndTheRestIsShuffled)
{
    const char* sale = R"("price":{"currency":"gem","cost":9,"sales":[{"cost":5}]})";
    std::string packs;
    // Twenty packs without a sale, ids 10 to 29, which makes 24 with the four written out below.
    for (int id = 10; id < 30; ++id) packs += fmt::format(R"(,{{"id":{}}})", id);
    Parse(fmt::format(R"({{"mapPacks":[{{"id":1,"time":{{"start":100}},{0}}},{{"id":2,"time":{{"start":200}},{0}}},
        {{"id":3,"purchased":true,{0}}},{{"id":4,"time":{{"start":300}},"bonus":[{{"id":0}}]}}{1}]}})",
                      sale, packs));
    std::vector<int> first = Ids(store.MapPacks());
    // The latest start comes first: 300, 200, 100. A bonus counts like a sale, which puts 4 in
    // front, while 3 is on sale but already bought and so belongs to the rest.
    EXPECT_THAT(std::vector(first.begin(), first.begin() + 3), ElementsAre(4, 2, 1));
    store.MapPacks().ReorderMapPacks();
    // With 21 packs to shuffle, the same order twice is practically ruled out.
    EXPECT_NE(Ids(store.MapPacks()), first);

    // Without its bonus 4 falls back among the rest, and 1 leaves the store, so 2 alone is left to
    // lead.
    static_cast<ZorvStoreMapPack&>(*store.GetItem(ZorvStore::CategoryType::MapPack, 4)).RemoveBonus();
    store.RemoveItem(*store.GetItem(ZorvStore::CategoryType::MapPack, 1));
    store.MapPacks().ReorderMapPacks();
    EXPECT_EQ(Ids(store.MapPacks()).front(), 2);
    EXPECT_EQ(store.MapPacks().Items().size(), 23u) << "what was taken away doesn't come back";
}

TEST_F(CatalogueTest, EachPlayerOfTheDeviceHasSeenOtherThings)
{
    Parse(R"({"offers":[{"id":7}],"gems":[{"id":7}]})");
    Zorv::SetUserID(5);
    EXPECT_TRUE(store.HasNew());
    store.Offers().Items().front()->SetHasSeen(true);
    EXPECT_FALSE(store.HasNew()) << "gems are nothing new";
    // Reset keeps the entries, as HasNew finds the offer again without another Parse. What was
    // seen is kept under user, category and id, so user 812 starts with nothing seen.
    store.Reset();
    Zorv::SetUserID(812);
    EXPECT_TRUE(store.HasNew());
    store.Offers().Items().front()->SetHasSeen(true);
    EXPECT_TRUE(CachedPrefs::Get("Store_812_Offer_7", false));
    Zorv::SetUserID(5);
    EXPECT_FALSE(store.HasNew());
}

TEST_F(CatalogueTest, LooksAreSoldOutsideTheSectionsToo)
{
    // This text doesn't go through Parse, so the start is put in as a number. The empty list for
    // dice, where avatar has an object, must do no harm.
    store.ParsePurchaseable(Json::Read(fmt::format(
        R"({{"avatar":{{"AVATAR 26-ALIEN":[{{"id":3,"category":"custom","startDate":{},"price":{{"currency":"gem","cost":9}}}},
            {{"id":4,"category":"custom","price":{{"currency":"gem","cost":7}}}}]}},"dice":[]}})",
        now + day)));
    const ZorvPurchasableItem* sold = store.GetCustomPurchasableItem(ContentItemType::Avatar, "AVATAR 26-ALIEN");
    ASSERT_TRUE(sold);
    const DContent& alien = *GameData::avatars().Item("AVATAR 26-ALIEN");
    // 3 starts in a day, so GetStoreItem passes over it and gives 4, which has no start.
    const auto entry = sold->GetStoreItem(alien);
    EXPECT_EQ(entry->ID(), 4);
    EXPECT_EQ(entry->Price().GetCost(), 7);
    EXPECT_EQ(entry->Content()->GetData(), &alien);
    EXPECT_EQ(entry->Source(), ZorvStore::SourceType::ContentGroup);
    EXPECT_FALSE(store.GetCustomPurchasableItem(ContentItemType::Emote, "AVATAR 26-ALIEN"));

    Parse(R"({"daily":[{"id":1,"content":{"type":"avatar","reference":"AVATAR 26-ALIEN"}}],
              "custom":[{"id":2,"content":{"type":"avatar","reference":"AVATAR 26-ALIEN"}}]})");
    // Three entries now sell this avatar. The one in the custom section wins over the daily deal
    // and over 4 from above.
    EXPECT_EQ(store.GetItemFromContent(alien)->ID(), 2);
}

TEST_F(CatalogueTest, TheFreeDealNeedsAnAdWhereThereAreAny)
{
    Parse(R"({"daily":[{"id":1,"content":{"type":"gem","amount":25},"price":{"currency":"free"}},
                       {"id":2,"content":{"type":"gem","amount":25}}]})");
    // The place counts from 0 and has to exist. The cast is unchecked and relies on this section
    // holding daily deals.
    auto deal = [this](int place) { return static_cast<ZorvStoreDailyDeal*>(store.DailyDeals().Items()[place].get()); };
    // Of these profiles just android asks for an ad, and just for the deal whose currency is free;
    // the one without a price never does.
    for (auto [profile, needsAd] : {std::pair("desktop", false), {"android", true}, {"facebook", false}}) {
        Platform::Init(*Platform::Profile(profile));
        EXPECT_EQ(deal(0)->RequiresAdToClaim(), needsAd) << profile;
        EXPECT_FALSE(deal(1)->RequiresAdToClaim());
    }
    // The fixture doesn't reset the platform, so the test does it itself.
    Platform::Init(*Platform::Profile(""));
    EXPECT_TRUE(store.HasFree());
    deal(0)->MarkClaimed();
    EXPECT_FALSE(store.HasFree());
}
