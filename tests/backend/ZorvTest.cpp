/*
 * Checks the global Zorv state together with the hosts through which a match asks for content and
 * account data. The fixture wipes the preferences, registers its own content and account as hosts
 * and loads the user, so each test starts from defaults. The tests then change names, age or
 * customization through Zorv and read the effect back, partly through a player's seat.
 */
#include "backend/Zorv.h"
#include "backend/account/OwnAccount.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/OwnedContent.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "match/MatchHost.h"
#include "match/board/MapInfo.h"
#include "match/players/PlayerSelectInfo.h"
#include <gmock/gmock.h>

class ZorvTest : public testing::Test {
protected:
    ZorvTest()
    {
        CachedPrefs::DeleteAll();
        GameData::FindReferences();
        DataHost::Set(&content);
        MatchHost::Set(&account);
        Zorv::User().LoadPrefs();
    }
    // The hosts are given addresses of members, so they are cleared here, before the members are
    // destroyed.
    ~ZorvTest() override
    {
        DataHost::Set(nullptr);
        MatchHost::Set(static_cast<MatchAccount*>(nullptr));
    }
    OwnedContent content;
    OwnAccount account;
};

TEST_F(ZorvTest, KnowsNobodyAtFirst)
{
    EXPECT_FALSE(Zorv::IsLoggedIn());
    EXPECT_EQ(Zorv::ColorblindIntensity(), 1);
    EXPECT_EQ(Zorv::LastOfferCount(), -1);
    // Age 0 counts as adult although 1 and 15 do not; the limit is 16.
    for (auto [age, isAdult] : {std::pair(0, true), {1, false}, {15, false}, {16, true}}) {
        Zorv::SetAge(age);
        EXPECT_EQ(Zorv::IsAdult(), isAdult) << age;
    }
}

TEST_F(ZorvTest, AServiceThatFailsStopsNoOther)
{
    struct Broken : ZorvModule {
        void Update() override { throw std::runtime_error("This one is broken"); }
    } broken;
    struct Counter : ZorvModule {
        void Update() override { ++count; }
        int count = 0;
    } counter;
    std::vector<std::string> told;
    // The sink refers to the local list, so the former one must be back before this test ends.
    const Log::Sink former = Log::SetSink([&](const Log::Line& line) { told.push_back(line.text); });
    // The broken module comes first, so the counter is reached only if the exception is caught for
    // each module. It throws in three frames but may be logged just once.
    ZorvModule* const modules[] = {&broken, &counter};
    for (int frame = 0; frame < 3; ++frame) ZorvModule::Each(modules, &ZorvModule::Update);
    Log::SetSink(former);
    EXPECT_EQ(counter.count, 3);
    EXPECT_THAT(told, testing::ElementsAre(testing::EndsWith("::Broken failed: This one is broken")));
}

TEST_F(ZorvTest, ReportedNamesAreHiddenInAnyLetterCase)
{
    Zorv::AddOffensiveName("RUDE");
    Zorv::AddOffensiveName("rude");
    EXPECT_EQ(Zorv::OffensiveNames().size(), 1u);
    PlayerSelectInfo seat;
    seat.colorID = "color_blue";
    seat.SetName("Rude");
    EXPECT_EQ(seat.DisplayName(), seat.ColorName());
}

TEST_F(ZorvTest, ASeatShowsWhatThePlayerHasChosen)
{
    Zorv::SetDisplayName("Ana λ");
    ZorvUser& user = Zorv::User();
    user.Customization().UpdateContent(GameData::playerColor().color_green());
    user.Customization().UpdateContent(GameData::avatars().AVATAR22MYSTERY());
    user.SavePrefs();
    // Clears the choice in memory, so that the green seen later can only come from the saved
    // preferences.
    user.Customization() = {};
    EXPECT_EQ(user.Customization().Color().id, "color_red");
    user.LoadPrefs();

    PlayerSelectInfo seat;
    seat.colorID = "color_blue";
    seat.SetLocalPhotonData();
    EXPECT_EQ(seat.DisplayName(), "Ana λ");
    // The letter outside ASCII takes two bytes in UTF-8 but becomes a single question mark.
    EXPECT_EQ(seat.Name(), "Ana ?");
    EXPECT_EQ(seat.preferredColorID, "color_green");
    EXPECT_EQ(seat.colorID, "color_blue");
    EXPECT_EQ(seat.avatarID, GameData::avatars().AVATAR22MYSTERY()->id);
    EXPECT_EQ(seat.availableColorIDs.size(), std::size_t(GameData::playerColor().Count()));
    EXPECT_EQ(seat.deviceId, Settings::deviceID());
}

TEST_F(ZorvTest, EveryMapWithABoardCanBePlayed)
{
    for (const DMap* map : GameData::map())
        EXPECT_EQ(DataHost::Get().IsMapAvailable(map->id), MapsInfo::GetMapInfo(map->id) != nullptr) << map->id;
    // Keeps the loop below from passing on an empty list.
    ASSERT_GE(MapsInfo::IncludedMaps().size(), 10u);
    for (const MapInfo* board : MapsInfo::IncludedMaps()) EXPECT_TRUE(GameData::map().Item(board->id)->IsOwned());
}
