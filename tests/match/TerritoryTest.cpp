/*
 * Tests what a land knows and how it changes: its links, owner and units, the mirror copy, the
 * troop cap, its enemies and who can see it under fog of war. Apart from the mirror test, they
 * work on a short row from LoadRow in which each land is linked with those beside it. The fog
 * tests share a fixture that gives six lands to three seats and reads the visible ones as one
 * string, so a single comparison covers the whole board.
 */
#include "MatchFixture.h"
#include "core/device/Platform.h"
#include "match/board/Region.h"

using testing::ElementsAre;
using testing::HasSubstr;

class TerritoryTest : public MatchFixture {};

TEST_F(TerritoryTest, BlockersLoseTheirLinksAndPortalsGainThem)
{
    LoadRow(6);
    StartMatch({"P", "Ann"});
    Land(1).SetPlayer(&Seat(0));
    Land(1).SetUnits(7);
    Land(1).SetBlocker(true);
    // Blocking a second time must change nothing: the land is listed once, and 5 of 6 stay
    // unblocked.
    Land(1).SetBlocker(true);
    EXPECT_EQ(Land(1).Player(), nullptr);
    EXPECT_EQ(Land(1).Units(), 0);
    EXPECT_THAT(MapManager::Map()->BlockedTerritories(), ElementsAre(&Land(1)));
    EXPECT_EQ(MapManager::Map()->UnblockedCountryCount(), 5);
    EXPECT_THAT(Links(0), ElementsAre());
    EXPECT_THAT(Links(2), ElementsAre(3));

    // Portals are linked with each other on top of their neighbours. Land 1 is still blocked, so
    // as a portal it reaches 4 but not 0, although 0 is a portal as well.
    for (int portal : {0, 4, 1}) Land(portal).SetPortal(true);
    EXPECT_THAT(Links(0), ElementsAre(4)) << "a neighbour that is blocked stays cut off";
    EXPECT_THAT(Links(1), ElementsAre(4));
    EXPECT_THAT(Links(4), ElementsAre(0, 1, 3, 5));

    // With portal 4 gone, land 0 has only its blocked neighbour 1 left and so no link at all.
    Land(4).SetPortal(false);
    EXPECT_THAT(Links(0), ElementsAre());
    // Clearing gives land 1 its neighbours 0 and 2 back and empties both lists.
    MapManager::Clear(true);
    EXPECT_THAT(Links(1), ElementsAre(0, 2));
    EXPECT_TRUE(MapManager::Map()->BlockedTerritories().empty());
    EXPECT_TRUE(MapManager::Map()->PortalTerritories().empty());
}

TEST_F(TerritoryTest, OneWayLinksAreReportedAndIgnored)
{
    LoadRow(4);
    // Land 0 now names land 3, but not the other way round. The data is changed after loading, so
    // the links have to be updated for this to be noticed.
    row.territories[0].links.push_back(3);
    Land(3).UpdateLinks();
    EXPECT_THAT(Links(0), ElementsAre(1));
    EXPECT_THAT(
        log,
        ElementsAre("One-way territory link found | Map: row | Territory A: Land 3 (3) | Territory B: Land 0 (0)"));
}

TEST_F(TerritoryTest, AMirrorCopyFollowsEveryChange)
{
    StartMatch({"P", "Ann"});
    Territory& alaska = *MapManager::GetCountry("alaska");
    Territory& copy = *alaska.MirrorCountry();
    // Two owners one after the other, so that the former one can be compared on the copy too.
    alaska.SetPlayer(&Seat(1));
    alaska.SetPlayer(&Seat(0));
    // The sign is dropped, and the copy holds 5.
    alaska.SetUnits(-5);
    alaska.SetHighlighted(true);
    EXPECT_TRUE(copy.IsMirror());
    EXPECT_EQ(copy.MirrorCountry(), &alaska);
    EXPECT_EQ(copy.Player(), &Seat(0));
    EXPECT_EQ(copy.PrevPlayer(), &Seat(1));
    EXPECT_EQ(copy.Units(), 5);
    EXPECT_TRUE(copy.Highlighted());
    // Changes go the other way as well, yet the list of portals names the land itself and not its
    // copy.
    copy.SetPortal(true);
    EXPECT_TRUE(alaska.IsPortal());
    EXPECT_THAT(MapManager::Map()->PortalTerritories(), ElementsAre(&alaska));
}

TEST_F(TerritoryTest, TheTroopCapCountsOnlyInDevelopmentBuilds)
{
    LoadRow(1);
    GameManager::maxTroops = eMaxTroops::Max15;
    Land(0).SetUnits(20);
    // -1 means that there is no limit, though 20 units are above the 15 that were set.
    EXPECT_EQ(Land(0).MaximumAddableTroops(), -1);
    Platform::Init({.isDevelopment = true});
    // Being 5 above the cap gives 0 and not a negative number; with 9 units there is room for 6.
    EXPECT_EQ(Land(0).MaximumAddableTroops(), 0);
    EXPECT_TRUE(Land(0).IsMaxTroops());
    Land(0).SetUnits(9);
    EXPECT_EQ(Land(0).MaximumAddableTroops(), 6);
    EXPECT_FALSE(Land(0).IsMaxTroops());
}

TEST_F(TerritoryTest, KnowsItsEnemies)
{
    // The extra links join land 1 with 4 and 5 of the other continent, so its neighbours are 0, 2,
    // 4 and 5.
    LoadRow(6, {{1, 4}, {1, 5}});
    StartMatch({"P", "Ann"});
    for (int own : {0, 1, 5}) Land(own).SetPlayer(&Seat(0));
    Land(4).SetPlayer(&Seat(1));
    // Land i holds i + 1 units. The enemies 2 and 4 thus have 3 and 5, which makes 8 together and
    // 5 at most.
    for (int i = 0; i < 6; ++i) Land(i).SetUnits(i + 1);
    EXPECT_EQ(Land(1).CountEnemies(), 2) << "land that nobody owns counts";
    EXPECT_THAT(Land(1).Enemies(), ElementsAre(&Land(2), &Land(4)));
    EXPECT_THAT(Land(1).FortifyCountries(&Seat(0)), ElementsAre(&Land(0), &Land(5)));
    EXPECT_THAT(Land(1).EnemiesContinent(), ElementsAre(&Land(2)));
    EXPECT_EQ(Land(1).CountEnemyUnits(), 3 + 5);
    EXPECT_EQ(Land(1).MaxEnemyUnits(), 5);
    EXPECT_FALSE(Land(1).OwnerOwnsContinent());
    // A blocked land no longer counts for the continent, so owning 0 and 1 is enough.
    Land(2).SetBlocker(true);
    EXPECT_TRUE(Land(1).OwnerOwnsContinent());
}

// Six lands in a row: 0 and 1 are the player's, 2 and 3 Ann's, 4 and 5 Bob's.
class FogOfWarTest : public MatchFixture {
protected:
    FogOfWarTest()
    {
        LoadRow(6);
        StartMatch({"P", "Ann", "Bob"});
        for (int i = 0; i < 6; ++i) Land(i).SetPlayer(&Seat(i / 2));
        GameManager::isFogOfWar = true;
        // Claiming has rules of sight of its own, so the fixture starts in combat.
        GameManager::game()->SetMode(GameControl::eMode::combat);
    }

    std::string Seen()
    {
        std::string seen;
        // A visible land shows its index and a hidden one a dash: "012---" is P's own 0 and 1 and
        // the neighbour 2.
        for (int i = 0; i < 6; ++i) seen += Land(i).IsVisible() ? char('0' + i) : '-';
        return seen;
    }
};

TEST_F(FogOfWarTest, ShowsOwnLandItsNeighboursAndWhatAlliesSee)
{
    EXPECT_EQ(Seen(), "012---");
    // A blocker is seen even far from P's own land.
    Land(5).SetBlocker(true);
    EXPECT_EQ(Seen(), "012--5");

    Seat(1).ClearAI();
    GameManager::game()->SetPlayer(&Seat(0), false);
    // Through Ann, P sees her land 3 and its neighbour 4; land 5 shows as a blocker anyway. When
    // Ann is out, her view is lost again.
    Seat(0).GetSocialInfo(&Seat(1))->allianceState = AllianceState::Active;
    Seat(1).GetSocialInfo(&Seat(2))->allianceState = AllianceState::Active;
    EXPECT_EQ(Seen(), "012345") << "Ann's land and the one beside it";
    GameManager::game()->AddPlayerLost(Seat(1));
    EXPECT_EQ(Seen(), "012--5");

    GameManager::isFogOfWar = false;
    EXPECT_EQ(Seen(), "012345");
}

TEST_F(FogOfWarTest, ClaimedLandIsSecret)
{
    GameManager::game()->SetMode(GameControl::eMode::claim);
    // While claiming, neighbours stay hidden and P sees his own land. The free land 5 shows too,
    // but only as long as P is on turn.
    Land(5).SetPlayer(nullptr);
    EXPECT_EQ(Seen(), "01---5");
    GameManager::game()->SetPlayer(&Seat(1), false);
    EXPECT_EQ(Seen(), "01----");
}

TEST_F(FogOfWarTest, WhoIsOutWatchesThePlayerOnTurn)
{
    GameManager::game()->AddPlayerLost(Seat(0));
    GameManager::game()->SetPlayer(&Seat(1), false);
    // Ann's 2 and 3 with the neighbours 1 and 4 on either side.
    EXPECT_EQ(Seen(), "-1234-");
    // The seat that is out is now itself on turn, so there is nobody else to watch and nothing is
    // seen.
    GameManager::game()->SetPlayer(&Seat(0), false);
    EXPECT_EQ(Seen(), "------");
    EXPECT_FALSE(Land(2).IsVisibleToPlayer(&Seat(0), true));
    Seat(0).SetupAI(AI::Type::classic, AI::Difficulty::easy, AI::Persona::friendly);
    EXPECT_FALSE(Land(0).IsVisibleToPlayer(&Seat(0), true)) << "it doesn't ask itself for ever";
}

TEST_F(FogOfWarTest, NobodyLooksWhileAnAIPlaysInAGroup)
{
    Config::SetSetupGameType(eGameSetupType::localGroup);
    // In a local group no seat's view is shown while an AI is on turn, not even that of the human.
    GameManager::game()->SetPlayer(&Seat(1), false);
    EXPECT_EQ(Seen(), "------");
}
