/*
 * Checks who owns and who leads a continent while its lands change hands, are blocked or stay
 * free, and which colour it gets on the board. The first test runs a table of owners through the
 * three lands of the first region and then moves on to the second region and the bonuses. The
 * other one compares a dark and a normal colour preset.
 */
#include "match/board/Region.h"
#include "MatchFixture.h"
#include "data/DColorPreset.h"
#include "data/GameData.h"

class RegionTest : public MatchFixture {};

TEST_F(RegionTest, ContinentsKnowTheirOwnerAndLeader)
{
    LoadRow(4);
    StartMatch({"P", "Ann"});
    Region& region = *MapManager::Map()->Regions()[0];
    Region& last = *MapManager::Map()->Regions()[1];
    struct Case {
        std::vector<int> owners; // -1: nobody, -2: a blocker
        // The count is that of the leader's lands. A blocker doesn't stand in the way of owning
        // the region, but free land does: {-2, 1, 1} belongs to seat 1, {-1, 1, 1} to nobody.
        int owner, leader, count;
    };
    for (const Case& one : std::vector<Case>{
             {{0, 0, 0}, 0, 0, 3},
             {{1, 0, -1}, -1, 1, 1}, // who comes first leads
             {{1, 0, 0}, -1, 0, 2},
             {{-1, 1, 1}, -1, 1, 2},
             {{-1, -1, -1}, -1, -1, 0},
             {{-2, 1, 1}, 1, 1, 2},
             {{-2, -2, -2}, -1, -1, 0},
         }) {
        SCOPED_TRACE(testing::PrintToString(one.owners));
        int blockers = 0, free = 0;
        for (int i = 0; i < 3; ++i) {
            int owner = one.owners[std::size_t(i)];
            // Done before the owner is set, so that a land blocked in the case before is open
            // again when it gets one.
            Land(i).SetBlocker(owner == -2);
            Land(i).SetPlayer(owner >= 0 ? &Seat(owner) : nullptr);
            blockers += owner == -2;
            free += owner == -1;
        }
        // Starts at -1 so that an expected 0 proves the method has written it.
        int count = -1;
        const Player* leader = region.GetLeadingPlayer(count);
        EXPECT_EQ(leader, one.leader < 0 ? nullptr : &Seat(one.leader));
        EXPECT_EQ(count, one.count);
        EXPECT_EQ(region.Owner(), one.owner < 0 ? nullptr : &Seat(one.owner));
        EXPECT_EQ(region.UnblockedTerritoryCount(), 3 - blockers);
        EXPECT_EQ(region.UnclaimedTerritoryCount(), free);
        EXPECT_EQ(region.ClaimedTerritoryCount(), 3 - blockers - free);
    }
    // The last case left lands 0 to 2 blocked, so land 0 still is when Ann gets the other three.
    for (int i : {1, 2, 3}) {
        Land(i).SetBlocker(false);
        Land(i).SetPlayer(&Seat(1));
    }
    EXPECT_EQ(region.Owner(), &Seat(1)) << "the other land is a blocker";
    // Open again, land 0 has no owner and Ann loses the region. Only the second one is left to
    // her, with its bonus of 3.
    Land(0).SetBlocker(false);
    EXPECT_EQ(region.Owner(), nullptr);
    EXPECT_EQ(last.Owner(), &Seat(1));
    EXPECT_EQ(Seat(1).continentsOwnBonus(), 3);
    EXPECT_EQ(MapManager::Map()->MaxContinentBonus(), 3);
}

TEST_F(RegionTest, DarkPresetColoursAreLighterOnABoard)
{
    const int grey = 12;
    EXPECT_EQ(DColorPreset::GetContinentColor(grey), GameData::colorPreset().continent_grey());
    // The channel goes 35 percent of the way to full: 0.2 becomes 0.2 + 0.35 * 0.8 = 0.48. Colour
    // 0 isn't changed.
    EXPECT_FLOAT_EQ(Region::GetDefaultRegionColor(grey).r, 0.2f + 0.35f * 0.8f);
    EXPECT_EQ(Region::GetDefaultRegionColor(0), DColorPreset::GetContinentColor(0)->normal);
}
