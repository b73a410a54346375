/*
 * Tests the search for paths between territories, the lookup of land by name, and what a change of
 * board does to a match. The boards come mostly from LoadRow, where each territory touches just
 * its neighbours by number, so the reachable land can be read off the indices.
 */
#include "MatchFixture.h"

using testing::ElementsAre;

class MapManagerTest : public MatchFixture {};

TEST_F(MapManagerTest, PathsLeadOverTheLandOfTheTargetsOwner)
{
    LoadRow(7);
    EXPECT_TRUE(MapManager::IsConnected(&Land(0), &Land(6))) << "before anybody owns land";
    EXPECT_FALSE(MapManager::IsConnected(&Land(0), &Land(6), std::vector{&Land(3)}));
    EXPECT_TRUE(MapManager::IsConnected(&Land(2), &Land(3), std::vector{&Land(3)}));

    StartMatch({"P", "Ann"});
    // Seat 0 has 0 to 2, seat 1 has 3 to 5, and 6 stays unclaimed. From 2 to 5 the way leads over
    // 3 and 4, which belong to the owner of 5. From 1 it would have to cross 2, which does not.
    for (int i = 0; i < 6; ++i) Land(i).SetPlayer(&Seat(i < 3 ? 0 : 1));
    EXPECT_FALSE(MapManager::IsConnected(&Land(0), &Land(0)));
    EXPECT_TRUE(MapManager::IsConnected(&Land(2), &Land(5)));
    EXPECT_FALSE(MapManager::IsConnected(&Land(5), &Land(1)));
    EXPECT_FALSE(MapManager::IsConnected(&Land(1), &Land(5)));

    Land(1).SetPlayer(&Seat(1));
    // Land 1 has the same owner but is cut off by 2. The start comes first in the result.
    EXPECT_THAT(MapManager::GetConnectedCountries(&Land(4)), ElementsAre(&Land(4), &Land(3), &Land(5)));
    EXPECT_THAT(MapManager::GetConnectedCountries(&Land(6)), ElementsAre());
}

TEST_F(MapManagerTest, LandIsFoundByItsName)
{
    LoadRow(3);
    // Changed after the board was built and still found, as the board reads its names from row.
    row.territories[1].name = "Far End ";
    EXPECT_EQ(MapManager::GetCountry("LAND 2"), &Land(2));
    EXPECT_EQ(MapManager::GetCountry("Land"), nullptr);
    const auto& pool = MapManager::Map()->Territories();
    EXPECT_EQ(MapManager::GetCountry(pool, " far end"), &Land(1));
    EXPECT_TRUE(log.empty());
    // With a pool an unknown name gives its first territory and a log line; without one it gives
    // null silently.
    EXPECT_EQ(MapManager::GetCountry(pool, "nowhere"), &Land(0));
    EXPECT_EQ(MapManager::GetCountry({}, "x"), nullptr);
    EXPECT_THAT(
        log, ElementsAre(testing::HasSubstr("Failed to find country (NOWHERE), returning first in the array (LAND 0)"),
                         "Country pool empty, returning null. Requester: (X)"));
}

TEST_F(MapManagerTest, AnotherBoardEndsTheMatch)
{
    StartMatch({"P", "Ann"});
    DealLand();
    Seat(0).cards.push_back(*GameManager::game()->cards().CardsPool().Draw());
    Seat(0).countriesConquered.push_back(&Land(3));
    MapManager::Load();
    EXPECT_TRUE(GameManager::game()) << "it is there already";
    // A new board ends the match and empties hands and conquests, which would otherwise refer to
    // land that is gone.
    LoadRow(3);
    EXPECT_FALSE(GameManager::game());
    EXPECT_TRUE(Seat(0).cards.empty() && Seat(0).countriesConquered.empty());
    EXPECT_FALSE(MapManager::IsMapLoaded(MapManager::MapData()));
}
