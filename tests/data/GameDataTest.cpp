/*
 * Checks that the content tables agree with one another once joined: maps with their games and
 * packs, ids with rows, and ratings with tiers. The tests read the shared tables through GameData
 * and compare pointers, so a lookup must return the table's own row and not an equal copy. Lookups
 * of unknown ids are pinned down too, because some answer with null and others with a default row.
 */
#include "data/GameData.h"
#include "data/DataHost.h"
#include <gtest/gtest.h>

TEST(GameDataTest, JoinsMapsGamesAndPacks)
{
    for (const DMap* map : GameData::map()) {
        // The assertion ends the test at the first map without a game, since the next lines
        // dereference that pointer.
        ASSERT_TRUE(map->Custom()) << map->id;
        EXPECT_EQ(map->Custom()->map, map);
        EXPECT_EQ(map->Custom()->uid, map->uid);
        EXPECT_EQ(DMap::GetMap(map->uid), map);
        // The two lists run in parallel, so they must have equal length.
        EXPECT_EQ(map->continentBonus.size(), map->useContinentLabelPosition.size()) << map->id;
        EXPECT_EQ(map->MapPacks().size(), map->mapPacks.size()) << map->id;
    }
    EXPECT_EQ(DCustom::GetCustomFromMap(nullptr), nullptr);
    EXPECT_EQ(DMap::GetMap(39), nullptr);
    EXPECT_EQ(DGame::GetGame(80), GameData::custom().custom_moonStoneForest());
    EXPECT_EQ(DGame::GetGame(39), nullptr);
    EXPECT_EQ(GameData::custom().custom_france()->Index(), 6);
}

TEST(GameDataTest, OwnsOnlyTheFreeMapWithoutAnInventory)
{
    int owned = 0;
    // IsOwned counts as 0 or 1 here, so the sum is the number of owned maps.
    for (const DMap* map : GameData::map()) owned += map->IsOwned();
    EXPECT_EQ(owned, 1);
    EXPECT_TRUE(GameData::map().classic()->IsOwned());
    EXPECT_TRUE(GameData::custom().custom_classic()->IsMapAvailable());
    EXPECT_FALSE(GameData::custom().custom_france()->IsMapAvailable());
    EXPECT_TRUE(GameData::custom().custom_test()->IsMapAvailable());
    EXPECT_TRUE(GameData::map().creatorOne()->IsReward());
    EXPECT_FALSE(GameData::map().creatorTwo()->IsReward());
}

TEST(GameDataTest, AnswersUnknownIdsWithDefaults)
{
    EXPECT_EQ(DDice::GetDice("DICE_classicDefault_base_red", false), nullptr);
    // The second argument asks for a default: with true even an empty id yields a row, while false
    // above yields null.
    EXPECT_EQ(DDice::GetDice("", true), GameData::dice().dice_classicDefault_base_red());
    EXPECT_EQ(DTroopPiece::GetTroop("troop_vampire_stance_idle", false)->addressable,
              "Troop Pieces/Troop Vampire Stance Idle ");
    EXPECT_EQ(DPlayerColor::GetColor("none", true), GameData::playerColor().color_red());
    EXPECT_EQ(DPlayerColor::GetOriginalColor(5), GameData::playerColor().color_pink());
    EXPECT_EQ(DPlayerColor::GetOriginalColor(-1), GameData::playerColor().color_white());
    EXPECT_EQ(DMapPack::GetMapPack("none"), nullptr);
    EXPECT_EQ(DMapPack::GetMapPack("none", true), GameData::mapPack().mapPack_free());
}

TEST(GameDataTest, TakesTheHighestTierReached)
{
    const auto& tiers = GameData::playerRating();
    // A tier begins exactly at its threshold, so 999.9 still falls short of the tier that 1000
    // reaches.
    EXPECT_EQ(DPlayerRating::GetRatingFromRank(999.9f), tiers.Novice());
    EXPECT_EQ(DPlayerRating::GetRatingFromRank(1000), tiers.Beginner());
    EXPECT_EQ(DPlayerRating::GetRatingFromRank(2000), tiers.GrandMaster());
    EXPECT_EQ(DPlayerRating::GetRatingFromRank(-5), tiers.Novice());
    // NaN compares false with every threshold, so the lowest tier must be the fallback.
    EXPECT_EQ(DPlayerRating::GetRatingFromRank(std::numeric_limits<float>::quiet_NaN()), tiers.Novice());
    EXPECT_EQ(DPlayerRating::GetRatingFromFilter(6), nullptr);
}
