/*
 * Tests the value types that describe a round, a battle and the balance of the dice. Augments and
 * battle sizes change how many dice each side throws, and the hash codes are pinned to exact
 * values.
 */
#include "dice/BalanceConfig.h"
#include "dice/RoundConfig.h"
#include <gtest/gtest.h>

using namespace Qel::Dice;
using enum DiceAugment;

TEST(DiceConfig, TheBoardChangesTheRound)
{
    struct Case {
        DiceAugment attack, defend;
        RoundConfig round;
    };
    // From 6, 3, 2, an attacking zombie costs one attack die, while capital and wall add one
    // defence die each: 2 + 2 = 4. A defending zombie only switches the flag off.
    for (const Case& board :
         {Case{None, None, {6, 3, 2, true}}, Case{OnCapital, OnCapital, {6, 3, 3, true}},
          Case{IsZombie, OnCapital | IsBehindWall, {6, 2, 4, true}}, Case{None, IsZombie, {6, 3, 2, false}}})
        EXPECT_EQ(RoundConfig::Default().WithAugments(board.attack, board.defend), board.round);
    // The zombie's loss stops at one die.
    EXPECT_EQ(RoundConfig(6, 1, 2, true).WithAugments(IsZombie, None).AttackDiceCount(), 1);
}

TEST(DiceConfig, NobodyThrowsMoreDiceThanItHasUnitsToLose)
{
    EXPECT_EQ(RoundConfig::Default().WithBattle({1, 5, 0}), RoundConfig(6, 1, 2, true));
    EXPECT_EQ(RoundConfig::Default().WithBattle({10, 1, 0}), RoundConfig(6, 3, 1, true));
    // Three of the five attackers stay out, which leaves 2 units and so 2 dice.
    EXPECT_EQ(RoundConfig::Default().WithBattle({5, 5, 3}), RoundConfig(6, 2, 2, true));
    EXPECT_EQ(BattleConfig(10, 4, 3).WithoutStopUntil(), BattleConfig(7, 4, 0));

    RoundConfig chosen = RoundConfig::Default();
    // Limits of 0 or less change nothing, and 5 can't raise the three dice.
    for (auto [max, dice] : {std::pair(0, 3), {-1, 3}, {5, 3}, {2, 2}}) {
        chosen.SetMaxAttackDice(max);
        EXPECT_EQ(chosen.AttackDiceCount(), dice) << max;
    }
}

TEST(DiceConfig, HashesWrapAround)
{
    // The sum is formed in 64 bits and then cut to 32, which gives the wrapped value without
    // signed overflow in the test.
    EXPECT_EQ(RoundConfig::Default().GetHashCode(),
              int(uint32_t(844987449LL * 6 - 2087829359LL * 3 - 1521134295LL * 2 + 1 + 825439162)));
    EXPECT_EQ(BattleConfig(3, 2, 1).GetHashCode(),
              int(uint32_t(-2087829359LL * 3 - 1521134295LL * 2 + 1 - 1258430588)));
    EXPECT_EQ(BalanceConfig(0, 0, 0, 2).GetHashCode(), int(uint32_t(0x40000000LL - 2041726976)));
}
