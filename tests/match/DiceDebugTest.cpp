/*
 * Feeds two rounds of one attack with known dice into the debug record and reads them back, then
 * checks the bounds of a die.
 */
#include "match/devtools/DiceDebug.h"
#include "match/MatchFixture.h"
#include <gmock/gmock.h>

using testing::Each;
using testing::ElementsAre;

using DiceDebugTest = MatchFixture;

TEST_F(DiceDebugTest, WritesDownEachRound)
{
    StartMatch({"A", "B"});
    Land(0).SetPlayer(&Seat(0));
    Land(1).SetPlayer(&Seat(1));
    Land(0).SetUnits(5);
    std::array<Die, 5> dice;
    // A list with one value leaves the die no choice, so die i shows i. The first three belong to
    // the attacker and the last two to the defender, which is why two against one reads 0, 1 and
    // 3.
    for (int i = 0; i < 5; ++i) dice[std::size_t(i)].Roll({i});
    DiceDebug debug;
    debug.DebugDiceStats(1, Land(0), Land(1), 2, 1, true, 0, 1, dice);
    debug.DebugDiceStats(2, Land(1), Land(0), 3, 2, false, 1, 1, dice);
    ASSERT_EQ(debug.diceDebugPackages.size(), 1u) << "later rounds are the same attack's";
    const DiceDebugPackage& attack = debug.diceDebugPackages[0];
    EXPECT_EQ(attack.nameAttacker + attack.nameDefend, "AB");
    EXPECT_TRUE(!attack.isBotAttacker && attack.isBotDenfendant);
    EXPECT_EQ(attack.diceDebugData[0].unitsAttack, 5);
    EXPECT_THAT(attack.diceDebugData[0].rollsAttack, ElementsAre(0, 1));
    EXPECT_THAT(attack.diceDebugData[0].rollsDefend, ElementsAre(3));
    EXPECT_THAT(attack.diceDebugData[1].rollsDefend, ElementsAre(3, 4));

    std::vector<int> rolls;
    for (int i = 0; i < 100; ++i) rolls.push_back(dice[0].Roll(1, 1));
    EXPECT_THAT(rolls, Each(testing::AllOf(testing::Ge(1), testing::Le(4))));
    EXPECT_EQ(dice[0].Roll(std::vector<int>()), 0);
}
