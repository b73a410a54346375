/*
 * Trades with a real server through the game's store and checks that gems, inventory and shop
 * entries agree on the client afterwards. The fixture registers the store modules, sets its own
 * screen and telemetry, takes the server's time and signs up an account. Trade starts a purchase
 * or claim and runs the loop until its completion is called, and PlayMatches lets the account earn
 * gems. What the server booked reaches the client with an answer or with RefreshUserInfo, so
 * several tests refresh before they look again.
 */
#include "backend/ClientFixture.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "core/device/NetworkTime.h"
#include "core/device/Telemetry.h"
#include "engine/scene/Addresses.h"
#include "store/StoreContent.h"
#include "store/StoreHost.h"
#include "store/StoreModules.h"
#include "store/ZorvStore.h"
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct Screens : StoreHost {
    void ShowGems(int gems) override { counted = gems; }
    void RefreshStoreScreen() override { ++refreshed; }
    // -1 means that no number was shown yet, as 0 is a possible count of gems.
    int counted = -1, refreshed = 0;
};

struct Events : Telemetry {
    void SendEvent(std::string_view name, const Parameters& parameters) override
    {
        // Other events are dropped, so one sent after a purchase doesn't replace what the test
        // wants to see.
        if (name == "Purchase") last = Json(Json::Object(parameters.begin(), parameters.end()));
    }
    Json last;
};

// A base class because bases are built in the order they are listed: the modules are handed in
// before ClientTest is built, which a call in the constructor of StoreTest would be too late for.
struct WithStore {
    WithStore() { HandInStoreModules(); }
};

// The store of the game beside a real server.
class StoreTest : WithStore, public ClientTest {
protected:
    StoreTest()
    {
        StoreHost::Set(&screens);
        Telemetry::Set(&events);
        EXPECT_TRUE(NetworkTime::UpdateNetworkTime()); // sales and the map of the week go by it
        SignUp();
    }
    ~StoreTest() override
    {
        // Both objects are members, gone before the destructor of ClientTest runs, so nothing may
        // point to them any longer.
        StoreHost::Set(nullptr);
        Telemetry::Set(nullptr);
    }
    ZorvStore& store = Zorv::Store();

    // how is Purchase or Claim, which share a signature. The completion has to name the same item
    // that was handed in.
    bool Trade(void (ZorvStore::*how)(ZorvStore::Item, ZorvStore::Completion), ZorvStore::Item item)
    {
        auto success = std::make_shared<std::optional<bool>>(); // which may hear of it later, too
        (store.*how)(item, [item, success](const ZorvStore::Item& traded, bool isSuccess) {
            EXPECT_EQ(traded, item);
            *success = isSuccess;
        });
        Run([&] { return success->has_value(); });
        // If Run returns without an answer, the trade counts as failed.
        return success->value_or(false);
    }
    void PlayMatches(int count)
    {
        const auto& calls = GameData::serverApi();
        for (int i = 0; i < count; ++i) {
            // The number goes on over several calls, so a second PlayMatches after five starts
            // with match 6 and repeats no key. GameCreate and GameEnd belong together by that key.
            const std::string key = "match " + std::to_string(++_played);
            Ask([&](auto then) { calls.GameCreate()->Call(then, Json::Object{{"key", key}, {"type", 1}}); });
            Ask([&](auto then) {
                calls.GameEnd()->Call(then,
                                      Json::Object{{"key", key}, {"playerID_1", Zorv::UserID()}, {"position_1", 2}});
            });
        }
        // Brings the results of the matches into the player's data, from which gems and shop are
        // read.
        EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    }
    static int Gems() { return Zorv::User().Info().Gems(); }

    Screens screens;
    Events events;

private:
    int _played = 0;
};
} // namespace

TEST_F(StoreTest, WhatIsTakenAndBoughtIsThereAtOnce)
{
    ASSERT_FALSE(store.HasParsingError()) << "it comes with the player's data";
    // The test holds the entry itself, so its amount can still be read after the store has let go
    // of it.
    const ZorvStore::Item kit = store.GetItem(ZorvStore::CategoryType::Offer, 101);
    ASSERT_TRUE(kit);
    EXPECT_TRUE(Trade(&ZorvStore::Purchase, kit));
    EXPECT_EQ(Gems(), kit->GetGemContentAmount());
    EXPECT_EQ(screens.counted, Gems());
    EXPECT_EQ(screens.refreshed, 1);
    EXPECT_TRUE(Zorv::Inventory().HasItem("frame_emperorsLaurel"));
    EXPECT_EQ(events.last["Category"], Json("Offer"));
    EXPECT_EQ(events.last["GamesPlayed"], Json(0));
    // Its tile is there once more, for the gems that fly from it, and marks no tab as free.
    EXPECT_TRUE(store.IsPurchased(ZorvStore::CategoryType::Offer, 101));
    EXPECT_FALSE(store.Offers().HasFree());
    // The next data from the server comes without the bought offer.
    EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    EXPECT_FALSE(store.GetItem(ZorvStore::CategoryType::Offer, 101));

    const int before = Gems();
    EXPECT_TRUE(Trade(&ZorvStore::Claim, store.DailyDeals().Items().front()));
    EXPECT_EQ(Gems(), before + 25);
    EXPECT_EQ(screens.counted, before) << "the flying gems count it up";
    EXPECT_EQ(events.last["Category"], Json("FreeGem"));
    EXPECT_FALSE(store.DailyDeals().HasFree());

    // Costs more than the account has, so the trade fails and the gems stay as they were.
    const ZorvStore::Item dear = store.GetItem(ZorvStore::CategoryType::Offer, 103);
    EXPECT_FALSE(dear->Price().CanAfford());
    EXPECT_FALSE(Trade(&ZorvStore::Purchase, dear));
    EXPECT_EQ(Gems(), before + 25);

    for (const ZorvStore::Item& look : ZorvStoreSection::Entries(store.Customizations().Items())) {
        // Which looks are for sale is up to the server's shop, so this takes the first that can be
        // bought now. It stops after one, because the sum below reckons with a single price.
        if (!look->Price().CanAfford() || look->IsPurchased() || look->Time().IsComingSoon()) continue;
        EXPECT_TRUE(Trade(&ZorvStore::Purchase, look));
        EXPECT_EQ(Gems(), before + 25 - look->Price().GetCost());
        EXPECT_TRUE(Zorv::Inventory().HasItem(look->Content()->Reference()));
        EXPECT_TRUE(store.IsPurchased(look->Category(), look->ID()));
        break;
    }
}

TEST_F(StoreTest, MatchesEarnGems)
{
    EXPECT_TRUE(store.Gems().Items().empty());
    // Five matches hold two full pairs at 40 gems, which makes 80; the fifth is left over.
    PlayMatches(5);
    ASSERT_EQ(store.Gems().Items().size(), 1u);
    const ZorvStore::Item pouch = store.Gems().Items().front();
    EXPECT_EQ(pouch->GetGemContentAmount(), 80) << "for every second match, together";
    EXPECT_TRUE(store.Gems().HasFree());
    EXPECT_TRUE(Trade(&ZorvStore::Purchase, pouch));
    EXPECT_EQ(Gems(), 80);
    EXPECT_TRUE(store.IsPurchased(ZorvStore::CategoryType::Gem, pouch->ID()));
    EXPECT_FALSE(store.Gems().HasFree());
    EXPECT_FALSE(Trade(&ZorvStore::Purchase, pouch)) << "with the old entry, which a dialog may hold";
    EXPECT_EQ(Gems(), 80);
    // The fifth match still counts: with this one it makes the third pair, so a new entry with 40
    // appears.
    PlayMatches(1);
    ASSERT_EQ(store.Gems().Items().size(), 1u);
    EXPECT_EQ(store.Gems().Items().front()->GetGemContentAmount(), 40);
}

TEST_F(StoreTest, ALostAnswerIsClearedUpBeforeTheNextTrade)
{
    const ZorvStore::Item kit = store.GetItem(ZorvStore::CategoryType::Offer, 101);
    const DServerApi::Carrier carrier = Server::StartAttemptCall;
    int lost = CALL_ERROR_TIMEOUT;
    bool isCut = true;
    // Stands between the client and the real carrier. The request does reach the server, but its
    // answer can be swapped for an error. While isCut holds, calls other than ShopTrade are
    // refused, so the store can't look up what became of a trade.
    DServerApi::SetCarrier([&](const DServerApi& operation, Json::Object data, DServerApi::Result result) {
        if (isCut && &operation != GameData::serverApi().ShopTrade())
            return result(nullptr, FIRST_SESSION_INIT_REQUIRED);
        carrier(operation, std::move(data), [&, result](const Json* reply, int error) {
            // exchange hands out the error once and leaves SUCCESS, so later answers pass
            // unchanged until the test sets lost again.
            const int code = std::exchange(lost, SUCCESS);
            code == SUCCESS ? result(reply, error) : result(nullptr, code);
        });
    });
    // The server books this trade, but the client is told of a timeout and keeps its 0 gems.
    EXPECT_FALSE(Trade(&ZorvStore::Purchase, kit));
    EXPECT_EQ(Gems(), 0);
    EXPECT_FALSE(Trade(&ZorvStore::Purchase, kit)) << "as long as nobody knows";
    isCut = false;
    // The store can ask again and finds the kit already bought. The gems equal one kit, so nothing
    // was booked twice.
    EXPECT_TRUE(Trade(&ZorvStore::Purchase, kit)) << "it had gone through";
    EXPECT_EQ(Gems(), kit->GetGemContentAmount());
    EXPECT_EQ(screens.counted, Gems());

    // One answer is lost again, but this time other calls get through, so the store clears it up
    // within the same trade and the 25 gems are added once.
    lost = CALL_ERROR_NOTSURE;
    EXPECT_TRUE(Trade(&ZorvStore::Claim, store.DailyDeals().Items().front())) << "the line was back at once";
    EXPECT_EQ(Gems(), kit->GetGemContentAmount() + 25);
}

TEST_F(StoreTest, AnAccountHasTheMapsThatItOwnsAndTheOneOfTheWeek)
{
    StoreContent content;
    DataHost::Set(&content);
    auto open = [] {
        std::vector<const DCustom*> games;
        for (const DCustom* game : GameData::custom())
            if (game->IsVisible() && !game->IsLocked()) games.push_back(game);
        return games;
    };
    const DCustom& first = *GameData::custom().custom_classic();
    // The classic map, which each account has, and the one of the week, which is open without
    // being owned.
    ASSERT_EQ(open().size(), 2u);
    EXPECT_EQ(open()[0], &first);
    const DCustom& ofTheWeek = *open()[1];
    EXPECT_TRUE(ofTheWeek.IsFree());
    EXPECT_FALSE(ofTheWeek.IsOwned());
    const ZorvStore::Item seller = ofTheWeek.map->GetStoreItem();
    ASSERT_TRUE(seller);
    // What a premium map has to be sold by is an offer.
    EXPECT_EQ(GameData::map().asia()->GetStoreItem()->ID(), 104);

    // ofTheWeek belongs to the game data, so the reference outlasts the logout, while the entry
    // that sold its map is gone.
    EXPECT_EQ(Ask(Zorv::Logout), SUCCESS);
    EXPECT_GT(open().size(), 60u) << "without an account all are there";
    EXPECT_FALSE(ofTheWeek.map->GetStoreItem());
    // content is local, so the host has to let go of it before the test ends.
    DataHost::Set(nullptr);
}

TEST_F(StoreTest, ThePicturesThatTheServerNamesAreThere)
{
    // Enough matches for three gem entries, so that the pictures of several sizes are looked at.
    PlayMatches(50);
    EXPECT_EQ(store.Gems().Items().size(), 3u);
    for (const ZorvStore::Item& item : store.Gems().Items()) {
        const auto& gems = static_cast<const ZorvStoreGem&>(*item);
        EXPECT_TRUE(gems.Thumbnail() && Addresses::Has(gems.Thumbnail()->Source())) << item->Title();
        EXPECT_TRUE(gems.ThumbnailLarge() && Addresses::Has(gems.ThumbnailLarge()->Source())) << item->Title();
    }
    for (const ZorvStore::Item& item : store.Offers().Items()) {
        const auto& offer = static_cast<const ZorvStoreOffer&>(*item);
        EXPECT_TRUE(offer.Background() && Addresses::Has(offer.Background()->Source())) << item->Title();
        // Goes both ways: an offer has a screen of its own exactly when a picture for its
        // background is named and known.
        EXPECT_EQ(offer.ShowOfferScreen(),
                  offer.OfferScreenBackground() && Addresses::Has(offer.OfferScreenBackground()->Source()))
            << item->Title();
    }
}

TEST_F(StoreTest, NothingIsSentWithoutAPrice)
{
    // The server does sell an offer 101, so a request sent by mistake could be booked and would
    // show after the refresh. This replaces it on the client with an entry that lacks a price.
    store.ParseShop(Json::Read(R"({"offers":[{"id":101}]})"));
    EXPECT_FALSE(Trade(&ZorvStore::Purchase, store.Offers().Items().front()));
    EXPECT_EQ(Ask(Zorv::RefreshUserInfo), SUCCESS);
    EXPECT_FALSE(store.IsPurchased(ZorvStore::CategoryType::Offer, 101));
}
