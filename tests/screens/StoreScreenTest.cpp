/*
 * Feeds the store a catalogue written as JSON and checks the tiles, dialogs and focus that come of
 * it. Open fills in the times, parses the catalogue and only then goes to the store screen, so the
 * tiles are built from known data. Tile, Marks and Text then read single tiles by their path in
 * the scrolling strip. Purchases are caught by a carrier set on DServerApi, which is static and
 * therefore has to be emptied again before a test's locals go away.
 */
#include "screens/store/StoreScreen.h"
#include "RealScreensFixture.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "data/DataHost.h"
#include "engine/canvas/Label.h"
#include "engine/controls/EventSystem.h"
#include "engine/scene/Loop.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "screens/store/items/StoreBaseItem.h"
#include "screens/store/looks/ContentBaseItem.h"
#include "store/ZorvStore.h"
#include "ui/focus/HoverButton.h"
#include <fmt/format.h>

namespace {
struct StoreScreenTest : RealScreensFixture {
    using eState = BaseScreen::eState;

    void SetUp() override
    {
        RealScreensFixture::SetUp();
        BuildScreens({"store/store", "home"}, {"store/gems", "store/showers", "store/buyOffer", "store/buyThing",
                                               "store/buyGems", "friends/button", "friends/friends"});
        // The tests begin at home, so that the store is entered only by Open, once its catalogue
        // has been parsed.
        UIManager::Goto(eState::home);
        Loop::RunFor(1);
    }
    // In the JSON, {soon} is a time that is announced, {hour} the last hour of one.
    static void Open(std::string shop)
    {
        const int64_t now = NetworkTime::UtcNow().UnixSeconds();
        // Replaces each occurrence of the mark. The loop ends because the inserted JSON doesn't
        // contain the mark itself.
        const auto put = [&shop](std::string_view name, const std::string& time) {
            for (std::size_t at; (at = shop.find(name)) != shop.npos;) shop.replace(at, name.size(), time);
        };
        // The start lies 2 days, 5 hours and 30 seconds ahead: 18030 is 5 * 3600 + 30. The spare
        // 30 seconds keep the timer at "2d 5h" while the test runs; without them it would soon
        // drop to 4 hours.
        put("{soon}", fmt::format(R"({{"start":{},"comingSoon":true}})", now + 2 * 86400 + 18030));
        // Began a minute ago and ends in 3000 seconds, which is 50 minutes, so the offer is
        // running and has less than an hour left.
        put("{hour}", fmt::format(R"({{"start":{},"end":{}}})", now - 60, now + 3000));
        Zorv::Store().Initialize();
        Zorv::Store().ParseShop(Json::Read(shop));
        UIManager::Goto(eState::store);
        Loop::RunFor(1);
    }
    // Gives the inner part of a tile. What is clicked or selected is its parent, hence the calls
    // to Parent() in the tests.
    static Object& Tile(const std::string& path)
    {
        return *UIManager::Store()->Get("all/scroller/strip/" + path + "/inside");
    }
    // What is seen on a tile besides its picture and names.
    static std::string Marks(const std::string& path)
    {
        std::string marks;
        // The marks come out in the order of this list, not in their order on the tile, so an
        // expected string has to follow it. A part that is missing and one that is inactive count
        // alike as not seen.
        for (const char* part : {"flag", "timer", "ribbon", "lock", "free", "price", "owned", "soon"})
            if (const Object* mark = Tile(path).Find(part); mark && mark->IsActive())
                marks += (marks.empty() ? "" : " ") + std::string(part);
        return marks;
    }
    static std::string Text(const std::string& path, const char* part)
    {
        return PartFinder::Get<Label>(Tile(path), part)->VisibleText();
    }
};
} // namespace

TEST_F(StoreScreenTest, TilesTellWhetherTheirThingsCanBeHad)
{
    // The entries differ in one respect at a time: free, announced, claimed, without content, on
    // sale, purchased. The daily and the custom section mark the same state differently: an
    // announced thing shows "lock price" in the first and "timer soon" in the second.
    Open(R"({"daily":[
            {"id":1,"content":{"type":"gem","amount":1500},"price":{"currency":"free"},"time":{hour}},
            {"id":2,"content":{"type":"dice","reference":"dice_cactus_base_green"},"price":{"currency":"gem","cost":80},
             "time":{soon}},
            {"id":3,"claimed":true,"content":{"type":"frame","reference":"frame_spartan"},"time":{hour}},
            {"id":4,"price":{"currency":"gem","cost":80},"time":{hour}},
            {"id":5,"content":{"type":"dice","reference":"dice_cactus_base_green"},"price":{"currency":"gem","cost":80},
             "time":{hour}}],
        "custom":[
            {"id":1,"content":{"type":"dice","reference":"dice_cactus_base_green"},"price":{"currency":"gem","cost":80}},
            {"id":2,"content":{"type":"dice","reference":"dice_cactus_base_green"},"price":{"currency":"gem","cost":80,
             "sales":[{"cost":60,"time":{hour}}]}},
            {"id":3,"content":{"type":"dice","reference":"dice_cactus_base_green"},"purchased":true,"time":{hour}},
            {"id":4,"content":{"type":"dice","reference":"dice_cactus_base_green"},"time":{soon}}],
        "offers":[
            {"id":1,"value":1,"price":{"currency":"gem","cost":80}},
            {"id":2,"value":3,"price":{"currency":"gem","cost":80}},
            {"id":3,"value":3,"price":{"currency":"gem","cost":80,"sales":[{"cost":60}]}}]})");
    EXPECT_EQ(Marks("daily/items/1"), "free");
    EXPECT_EQ(Text("daily/items/1", "amount"), "+1,500");
    EXPECT_EQ(Marks("daily/items/2"), "lock price");
    EXPECT_EQ(Marks("daily/items/3"), "owned");
    EXPECT_EQ(Marks("daily/items/5"), "price");
    EXPECT_FALSE(UIManager::Store()->Get("all/scroller/strip/daily/items")->Find("4")) << "there is nothing in it";
    // Entry 4 has no content and gets no tile, so entry 5 has to move up into the fourth place
    // instead of leaving a gap.
    const glm::vec2 fourth = Tile("daily/items/5").Parent()->OwnRectangle()->AnchoredPosition();
    EXPECT_EQ(fourth, glm::vec2(115, -154));

    EXPECT_EQ(Marks("customizations/all/items/1"), "flag price");
    EXPECT_EQ(Marks("customizations/all/items/2"), "flag timer price");
    EXPECT_EQ(Text("customizations/all/items/2", "price/cost"), "60");
    EXPECT_EQ(Marks("customizations/all/items/3"), "owned");
    EXPECT_EQ(Marks("customizations/all/items/4"), "timer soon");
    EXPECT_EQ(Text("customizations/all/items/4", "timer/text"), "2d 5h");

    // A value of 3 reads "3x", but a sale goes before it: from 80 down to 60 saves 20 of 80, which
    // is 25%. A value of 1 is no gain and shows no ribbon.
    EXPECT_EQ(Text("offers/items/2", "ribbon/value"), "3x");
    EXPECT_EQ(Text("offers/items/3", "ribbon/value"), "25%");
    EXPECT_FALSE(Tile("offers/items/1").Find("ribbon")->IsActive());
}

TEST_F(StoreScreenTest, GemsOnSaleAreTradedForTheirLowerPrice)
{
    Open(R"({"gems":[{"id":7,"content":{"type":"gem","amount":700},
        "price":{"currency":"gem","cost":50,"sales":[{"cost":20}]}}]})");
    Json asked;
    // Keeps the parameters and never calls the result, so the trade stays unanswered and only the
    // request is examined.
    DServerApi::SetCarrier([&asked](const DServerApi&, Json::Object parameters, const DServerApi::Result&) {
        asked = Json(std::move(parameters));
    });
    Click(*Tile("gems/items/7").Parent());
    // The carrier holds a reference to a local of this test and must not outlive it.
    DServerApi::SetCarrier({});
    EXPECT_EQ(asked["scheduleID"].To<int>(), 7);
    // The cost that is sent has to be the sale's 20, not the regular 50.
    EXPECT_EQ(asked["cost"].To<int>(), 20);
}

TEST_F(StoreScreenTest, InTheDialogDiceAreTurnedByHandAndAvatarsAreTapped)
{
    Open(R"({"custom":[{"id":1,"content":{"type":"dice","reference":"dice_cactus_base_green"}},
                       {"id":2,"content":{"type":"avatar","reference":"AVATAR 11-M-PIR1"}}]})");
    auto& dialog = *UIManager::overlay()->Module<OverlayStoreConfirmPurchaseXL>();
    // Opens the dialog for an item and names the object that a pointer would hit in the middle of
    // the stage. The second of running after opening and after closing lets the dialog settle, so
    // one call doesn't disturb the next.
    const auto touched = [&dialog](int id) {
        dialog.Open(Zorv::Store().GetItem(StoreCategoryType::Customization, id), false);
        Loop::RunFor(1);
        const Rectangle& stage = *dialog.Get<Rectangle>("all/panel/content/stage");
        const std::string name = EventSystem::HitAt(stage.CenterPixel())->Self().Name();
        dialog.Close();
        Loop::RunFor(1);
        return name;
    };
    EXPECT_EQ(touched(1), "solid");
    EXPECT_EQ(touched(2), "press");
    // The same dialog object serves all three calls. Going back to the dice shows that the
    // avatar's button doesn't stay on top of them.
    EXPECT_EQ(touched(1), "solid");
}

// By keys the button to buy is chosen at once; by mouse it lies where some tiles have their price.
TEST_F(StoreScreenTest, TwoPressesOnATileOnlyAskAndTwoOnTheButtonBuyOnce)
{
    Open(R"({"custom":[{"id":1,"content":{"type":"dice","reference":"dice_cactus_base_green"},
                        "price":{"currency":"free"}}]})");
    Zorv::User().Account().Parse(Json::Read(R"({"email":"ana@zorv.example","hasUserPass":1})"));
    int trades = 0;
    DServerApi::SetCarrier([&trades](const DServerApi& operation, Json::Object, const DServerApi::Result& result) {
        // Other operations are answered as well, but only a ShopTrade is counted. The answer comes
        // at once, inside the call.
        trades += operation.id == "ShopTrade";
        const Json reply = Json::Object{{"gems", 5}};
        result(&reply, SUCCESS);
    });
    // The second press follows after a tenth of a second, as with an impatient player. The full
    // second afterwards lets the dialog finish before the next pair.
    const auto pressTwice = [] {
        Tap(KeyCode::Return);
        Loop::RunFor(0.1);
        Tap(KeyCode::Return);
        Loop::RunFor(1);
    };
    EventSystem::Select(Tile("customizations/all/items/1").Parent());
    // The first press opens the dialog and the second already falls on it, but must not buy, so
    // the count stays at 0. Of the next pair one press buys and the other has no effect, which
    // makes 1.
    pressTwice();
    EXPECT_EQ(trades, 0);
    pressTwice();
    EXPECT_EQ(trades, 1);
    DServerApi::SetCarrier({});
}

// The reveal of a reward shows its buttons last, and takes the focus with them.
TEST_F(StoreScreenTest, KeysPressNothingThatADialogCovers)
{
    Open(R"({"custom":[{"id":1,"content":{"type":"dice","reference":"dice_cactus_base_green"}}]})");
    auto& dialog = *UIManager::overlay()->Module<OverlayStoreConfirmPurchaseXL>();
    dialog.Open(Zorv::Store().GetItem(StoreCategoryType::Customization, 1), false);
    Loop::RunFor(1);
    int pressed = 0;
    HoverButton& below = *UIManager::Store()->Get<HoverButton>("btnBack");
    const EventToken token = below.Clicked.Add([&pressed] { ++pressed; });
    // The selection is forced onto a button under the dialog, where the focus wouldn't normally
    // go. The press must still not reach it.
    EventSystem::Select(&below.Self());
    Tap(KeyCode::Return);
    EXPECT_EQ(pressed, 0);
    // The counterpart: with the dialog closed the same press counts, so the 0 above wasn't due to
    // a button that never reacts.
    dialog.Close();
    Loop::RunFor(1);
    EventSystem::Select(&below.Self());
    Tap(KeyCode::Return);
    EXPECT_EQ(pressed, 1);
}

TEST_F(StoreScreenTest, WhatLeavesTheStoreDoesNotMoveTheSectionInView)
{
    std::string maps;
    // Makes eight packs, with a comma before each but the first. Doubled braces are how fmt writes
    // a single one, so id 2 adds ,{"id":2}.
    for (int id = 1; id < 9; ++id) maps += fmt::format(R"({}{{"id":{}}})", id > 1 ? "," : "", id);
    Open(R"({"offers":[{"id":1},{"id":2},{"id":3}],"mapPacks":[)" + maps + "]}");
    StoreScreen& store = *UIManager::Store();
    store.Open(StoreCategoryType::MapPack);
    Loop::RunFor(1);
    // Measured in pixels on the screen and not within the strip, so the scroll position counts
    // too. Were an offer removed without making up for its space, the maps would jump under the
    // player's eyes.
    const auto place = [] { return Tile("maps/items/1").OwnRectangle()->CenterPixel(); };
    const glm::vec2 before = place();
    store.RemoveItem(*Tile("offers/items/2").Parent()->Get<StoreBaseItem>());
    Loop::RunFor(0.1);
    EXPECT_EQ(place(), before);
}

TEST_F(StoreScreenTest, APackOfNothingCanComeIntoTheOpenStore)
{
    Open(R"({"offers":[{"id":1}],"mapPacks":[]})");
    // Only now does a pack arrive, one without content, while the store is already showing. It
    // needs a tile all the same, and its unknown count reads "?".
    Zorv::Store().ParseShop(Json::Read(R"({"mapPacks":[{"id":1}]})"));
    UIManager::Store()->Refresh(false, true);
    Loop::RunFor(0.1);
    EXPECT_EQ(Text("maps/items/1", "count"), "?");
}

TEST_F(StoreScreenTest, KeysStayWhereTheyAreWhenTheCatalogueChangesOrFindAnotherThing)
{
    Open(R"({"offers":[{"id":1},{"id":2}]})");
    Tap(KeyCode::Right);
    Object* tab = UIManager::Store()->Self().Find("all/tabs/Gem");
    EventSystem::Select(tab);
    // The catalogue is unchanged here, so a refresh has no reason to touch the selection, which is
    // on a tab.
    UIManager::Store()->Refresh(false, true);
    Loop::RunFor(0.1);
    EXPECT_EQ(EventSystem::Selected(), tab);
    EventSystem::Select(Tile("offers/items/2").Parent());
    // The selected offer 2 is gone from the new catalogue. The focus must pass to the remaining
    // offer rather than be lost with its tile.
    Zorv::Store().ParseShop(Json::Read(R"({"offers":[{"id":1}]})"));
    UIManager::Store()->Refresh(false, true);
    Loop::RunFor(0.1);
    EXPECT_EQ(EventSystem::Selected(), Tile("offers/items/1").Parent());
}

TEST_F(StoreScreenTest, APlainTileIsChosenUnlessItIsLocked)
{
    // Owns a single frame, so that one tile can be tried with a thing that is owned and then with
    // one that isn't.
    struct Wardrobe : DataHost {
        bool HasItem(std::string_view id) const override { return id == "frame_spartan"; }
    } wardrobe;
    DataHost::Set(&wardrobe);
    auto& tile =
        *Build("<Canvas><LookTile name='tile' item='ContentBaseItem'/></Canvas>").Find("tile")->Get<ContentBaseItem>();
    const auto isActive = [&tile] { return tile.Get("tile/inside/active")->IsActive(); };
    tile.Initialize(*GameData::frame().Item("frame_spartan"));
    tile.Select();
    EXPECT_TRUE(isActive());
    tile.Deselect();
    EXPECT_FALSE(isActive());
    // The tile is used again for a frame that isn't owned. Select is then ignored and the lock
    // appears, so nothing of the first item may linger.
    tile.Initialize(*GameData::frame().Item("frame_noden"));
    tile.Select();
    EXPECT_FALSE(isActive());
    EXPECT_TRUE(tile.Get("tile/lock")->IsActive());
    // The wardrobe is a local, so the host has to be cleared before it is destroyed.
    DataHost::Set(nullptr);
}
