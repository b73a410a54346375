#include "match/MapInfo.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <set>

class BoardTest : public testing::Test {
protected:
    BoardTest() { MapsInfo::SetFolder(BUILD_DIR "/assets/boards"); }
};

TEST_F(BoardTest, EveryBoardCanBePlayed)
{
    ASSERT_FALSE(MapsInfo::IncludedMaps().empty());
    for (const MapInfo* map : MapsInfo::IncludedMaps()) {
        SCOPED_TRACE(map->id);
        std::set<std::string> names;
        for (const MapTerritoryInfo& territory : map->territories) {
            SCOPED_TRACE(territory.name);
            EXPECT_EQ(&territory, &map->territories[territory.id]);
            EXPECT_TRUE(names.insert(territory.name).second);
            EXPECT_TRUE(map->HasRegion(territory.regionID));
            EXPECT_NE(territory.card, MapTerritoryInfo::CardType::None);
            for (int link : territory.links) {
                ASSERT_TRUE(map->HasTerritory(link));
                EXPECT_EQ(1, std::ranges::count(map->territories[link].links, territory.id));
            }
        }
        std::vector<int> reached{0};
        for (size_t i = 0; i < reached.size(); i++)
            for (int link : map->territories[reached[i]].links)
                if (std::ranges::find(reached, link) == reached.end()) reached.push_back(link);
        EXPECT_EQ(map->territories.size(), reached.size());
    }
}

TEST_F(BoardTest, ClassicBoard)
{
    const MapInfo* map = MapsInfo::GetMapInfo("classic");
    ASSERT_TRUE(map);
    std::vector<int> bonuses, cards(4);
    size_t links = 0;
    for (const MapRegionInfo& region : map->regions) bonuses.push_back(region.captureBonus);
    for (const MapTerritoryInfo& territory : map->territories) {
        cards[int(territory.card)]++;
        links += territory.links.size();
    }
    EXPECT_EQ((std::vector{5, 2, 3, 7, 5, 2}), bonuses);
    EXPECT_EQ((std::vector{0, 13, 14, 15}), cards);
    EXPECT_EQ(2 * 83u, links);
    const MapTerritoryInfo* alaska = map->GetTerritoryByName("Alaska");
    const MapTerritoryInfo* kamchatka = map->GetTerritoryByName("Kamchatka");
    EXPECT_EQ(kamchatka->id, alaska->links.back());
    EXPECT_EQ(alaska->id, kamchatka->links.back());
    EXPECT_GT(alaska->mirrorPosition->x, kamchatka->startPosition.x);
    EXPECT_LT(kamchatka->mirrorPosition->x, alaska->startPosition.x);
}
