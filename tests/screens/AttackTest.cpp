#include "screens/game/battle/AttackLimit.h"
#include "screens/game/battle/GameAttackPlayers.h"
#include <cmath>
#include <gtest/gtest.h>

TEST(Attack, LimitCommitsWholeUnitsAndLeavesOneAtHome)
{
    struct Case {
        int units;
        float share;
        int committed, stopUntil;
    };
    for (const Case& one : {Case{2, 1, 1, 0},
                            {2, 0, 1, 0},
                            {3, 0.5f, 1, 1},
                            {3, 0.74f, 1, 1},
                            {3, 0.75f, 2, 0},
                            {11, 0.25f, 2, 8},
                            {11, 0.35f, 4, 6},
                            {12, 1, 11, 0}}) {
        const AttackLimit limit(one.units, one.share);
        EXPECT_EQ(limit.Committed(), one.committed) << one.units << " " << one.share;
        EXPECT_EQ(limit.StopUntil(), one.stopUntil) << one.units << " " << one.share;
    }
    EXPECT_FALSE(AttackLimit(2, 1).IsChoice());
    EXPECT_TRUE(AttackLimit(11, 1).ShowsLeast());
    EXPECT_FALSE(AttackLimit(12, 1).ShowsLeast());
}

TEST(Attack, OnlyBalancedDiceAreEverCertain)
{
    struct Case {
        float chance;
        int balanced, trueRandom;
    };
    for (const Case& one : {Case{0, 0, 1},
                            {4e-5f, 0, 1},
                            {0.003f, 1, 1},
                            {0.5f, 50, 50},
                            {0.998f, 99, 99},
                            {1 - 5e-5f, 100, 99},
                            {1, 100, 99},
                            {-1, -1, -1},
                            {NAN, -1, -1}}) {
        EXPECT_EQ(GameAttackPlayers::GetDicePercentage(eDiceRoll::BalancedBlitz, one.chance), one.balanced);
        EXPECT_EQ(GameAttackPlayers::GetDicePercentage(eDiceRoll::TrueRandom, one.chance), one.trueRandom);
    }
}
