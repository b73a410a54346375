/*
 * Checks the older odds, which are kept as floats, against counted throws, against today's
 * BattleCache and against each other. Rounds and battles come from static GetProbability calls
 * that share their results, so tests that need a fresh calculation call ClearCache first. A battle
 * can also be fetched without being calculated and then filled by a chosen method or a quick
 * estimate. Curves, ideal army sizes and estimates for large armies build on those battles.
 */
#include "dice/BattleCache.h"
#include "dice/older/SimpleLinearRegression.h"
#include "dice/older/ZorvBattleProcessedProbability.h"
#include "dice/older/ZorvRoundProbability.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatEq;
using testing::FloatNear;
using testing::Pointwise;

namespace {
using Battle = ZorvBattleProbability;
using Method = Battle::CalculationMethod;

// Turns chances back into numbers of throws, so that the expected values can be written as whole
// counts: 15 / 36 of 36 throws is 15.
std::vector<float> InThrows(std::span<const float> chances, float throws)
{
    std::vector<float> counts;
    for (float chance : chances) counts.push_back(chance * throws);
    return counts;
}
} // namespace

TEST(OlderOdds, ARoundCountsEveryThrow)
{
    struct Case {
        ZorvRoundProbability::Round round;
        std::vector<float> attackerLosses;
        float throws;
    };
    // The index is the number of units the attacker loses, up to one for each attack die. With
    // three dice the last entry is 0, as two defending dice put only two units at stake. A raised
    // die stops at 6: with +1 one die wins 1 + 2 + 3 + 4 + 5 + 5 = 20 of 36 throws, not 21.
    for (const Case& thrown :
         {Case{{}, {2890, 2611, 2275, 0}, 7776}, Case{{.favourDefenderOnDraw = false}, {4816, 1981, 979, 0}, 7776},
          Case{{.defenderModifier = 1}, {1470, 2436, 3870, 0}, 7776},
          Case{{.attackerDice = 1, .defenderDice = 1}, {15, 21}, 36},
          Case{{.attackerDice = 1, .defenderDice = 1, .attackerModifier = 1}, {20, 16}, 36},
          Case{{.attackerDice = 0}, {1}, 1}}) {
        auto odds = ZorvRoundProbability::GetProbability(thrown.round);
        EXPECT_THAT(InThrows(odds->AttackerLossChances(), thrown.throws),
                    Pointwise(FloatNear(0.01f), thrown.attackerLosses));
        // Asking again gives the same object, not just equal odds.
        EXPECT_EQ(ZorvRoundProbability::GetProbability(thrown.round), odds);
        EXPECT_TRUE(ZorvRoundProbability::IsEqual(odds.get(), thrown.round));
    }
    auto odds = ZorvRoundProbability::GetProbability({});
    // Two units fall in each round, so the defender's counts are the attacker's in reverse.
    EXPECT_THAT(InThrows(odds->DefenderLossChances(), 7776),
                ElementsAre(FloatNear(2275, 0.01f), FloatNear(2611, 0.01f), FloatNear(2890, 0.01f)));
    // The chance is looked up in the running sum: 0.5 lies between 2890 / 7776 = 0.37 and 5501 /
    // 7776 = 0.71, so each side loses one.
    for (auto [chance, losses] : {std::pair(0.0f, 0), {0.5f, 1}, {1.0f, 0}}) {
        EXPECT_EQ(odds->GetResult(chance).attackerLosses, losses) << chance;
        EXPECT_EQ(odds->GetResult(chance).defenderLosses, 2 - losses) << chance;
    }
    EXPECT_THROW(ZorvRoundProbability::GetProbability({.diceSides = 0}), std::invalid_argument);
}

TEST(OlderOdds, ALineGoesThroughItsPoints)
{
    auto line = SimpleLinearRegression::GetEquation(std::vector{1, 2, 3}, std::vector{3, 5, 7});
    EXPECT_EQ(line.ToString(), "y = 2x + 1");
    // EvaluateX undoes EvaluateY: 8 gives 17, and 17 leads back to 8.
    EXPECT_EQ(line.EvaluateX(line.EvaluateY(8)), 8);
    // GetSlope answers 0 for lists of different lengths, where GetEquation throws.
    EXPECT_EQ(SimpleLinearRegression::GetSlope(std::vector{1.0f}, std::vector<float>{}), 0);
    EXPECT_THROW(SimpleLinearRegression::GetEquation(std::vector{1, 2}, std::vector{1}), std::invalid_argument);
}

TEST(OlderOdds, AreThoseOfTodaysBattles)
{
    for (int attack = 1; attack <= 20; ++attack)
        for (int defend = 1; defend <= 20; ++defend) {
            auto battle = Qel::Dice::BattleCache::Get(Qel::Dice::RoundConfig::Default(), {attack, defend, 0});
            battle->Calculate();
            // The older odds add up floats and today's add up doubles, hence the small tolerance.
            EXPECT_NEAR(Battle::CalculateAttackerWinChance(attack, defend), battle->AttackWinChance(), 2e-6)
                << attack << " against " << defend;
        }
}

TEST(OlderOdds, ABattleHasOneOutcomeForEachChance)
{
    auto even = Battle::GetProbability(1, 1);
    EXPECT_THAT(even->AttackerLossChances(), ElementsAre(FloatEq(15 / 36.0f), FloatEq(21 / 36.0f)));
    // The attacker's win takes the first 15 / 36 = 0.417 of the range, so 0.3 falls inside it and
    // 0.9 beyond.
    auto won = even->GetResult(0.3f), lost = even->GetResult(0.9f);
    EXPECT_EQ(std::pair(won.attackerLosses, won.defenderLosses), std::pair(0, 1));
    // The chance of this outcome as a whole, not the 0.3 that was asked with.
    EXPECT_FLOAT_EQ(won.resultChance, 15 / 36.0f);
    EXPECT_EQ(std::pair(lost.attackerLosses, lost.defenderLosses), std::pair(1, 0));
    EXPECT_EQ(Battle::GetProbability(0, 3)->DefenderWinChance(), 1);
    EXPECT_EQ(Battle::GetProbability(3, 0)->AttackerWinChance(), 1);
    EXPECT_THROW(Battle::GetProbability(3, 3, {.maxAttackerDice = 0}), std::invalid_argument);
    // Makes the next call build a new object while even keeps the old one alive, so that equality
    // and hash are shown to depend on the content and not on the address.
    Battle::ClearCache();
    auto again = Battle::GetProbability(1, 1), other = Battle::GetProbability(1, 1, {.attackerDiceModifier = 1});
    EXPECT_TRUE(*again == *even && again != even && again->GetHashCode() == even->GetHashCode());
    EXPECT_TRUE(*other != *even && other->GetHashCode() != even->GetHashCode());

    struct Case {
        int attackerLosses, defenderLosses, luck;
    };
    // Luck is positive when the attacker did well. Winning without a loss gives 23, a win that
    // costs two of three units is already -12. Losses of 1 and 1 don't end the battle and -1 can't
    // happen, so both give 0.
    for (auto [attackerLosses, defenderLosses, luck] :
         {Case{0, 2, 23}, {2, 2, -12}, {3, 0, -28}, {1, 1, 0}, {-1, 2, 0}})
        EXPECT_EQ(Battle::GetProbability(3, 2)->GetLuck(attackerLosses, defenderLosses), luck);
    EXPECT_EQ(Battle::Last(), Battle::GetProbability(3, 2)) << "not a smaller one that it needed";
}

TEST(OlderOdds, AllWaysOfCountingAgree)
{
    // With these everything that can happen is so rare that a queue leaves it out.
    const Battle::DiceSettings coins{
        .diceSides = 2, .maxAttackerDice = 1, .maxDefenderDice = 1, .attackerDiceModifier = 1};
    struct Case {
        Method method;
        int units;
        float tolerance;
        Battle::DiceSettings dice = {};
    };
    // The queue and the stack get a wider tolerance than the two tree walks. In the last case the
    // raised coin always shows its top side and wins half the rounds; 23 against 23 takes at least
    // 23 rounds, so a single course of the battle has at most 2^-23, about 1.2e-7.
    for (const auto& [method, units, tolerance, dice] : {Case{Method::DepthFirstTreeTraversal, 6, 1e-5f},
                                                         {Method::SmartDepthFirstTreeTraversal, 6, 1e-5f},
                                                         {Method::ProcessQueue, 6, 0.01f},
                                                         {Method::ProcessStack, 6, 0.01f},
                                                         {Method::ProcessQueue, 23, 1e-6f, coins}}) {
        // Without this the battle could come back already calculated, and the method would have
        // nothing to prove.
        Battle::ClearCache();
        auto battle = Battle::GetProbability(units, units, dice, false);
        EXPECT_FALSE(battle->IsValid());
        battle->CalculateProbability(method);
        // Forgets the battle just filled, so that the expected odds are calculated anew instead of
        // being read from the same object.
        Battle::ClearCache();
        EXPECT_THAT(battle->AttackerLossChances(),
                    Pointwise(FloatNear(tolerance), Battle::GetProbability(units, units, dice)->AttackerLossChances()))
            << int(method);
    }
}

TEST(OlderOdds, AnEstimateNeedsNoRounds)
{
    Battle::ClearCache();
    EXPECT_EQ(Battle::Last(), nullptr);
    struct Case {
        int attackers, defenders;
        float winChance;
    };
    for (auto [attackers, defenders, winChance] : {Case{20, 20, 0.5f}, {60, 20, 1}, {20, 60, 0}}) {
        auto battle = Battle::GetProbability(attackers, defenders, {}, false);
        EXPECT_EQ(Battle::Last(), battle);
        battle->CalculateProbabilityQuickEstimate();
        EXPECT_NEAR(battle->AttackerWinChance(), winChance, 1e-6) << attackers << " against " << defenders;
        EXPECT_NEAR(battle->AttackerWinChance() + battle->DefenderWinChance(), 1, 1e-6);
        // The middle outcome trades unit for unit: 60 against 20 costs about 20 attackers, 20
        // against 60 all of them.
        EXPECT_NEAR(battle->GetResult(0.5f).attackerLosses, std::min(attackers, defenders), 1);
    }
    // Leaves no estimates behind for tests that expect calculated odds under the same unit counts.
    Battle::ClearCache();
}

TEST(OlderOdds, CurvesReshapeThem)
{
    auto battle = Battle::GetProbability(3, 2);
    // A curve with one key has the same value everywhere; fading goes from 1 at 0 down to 0 at 1.
    const Curve half({{0, 0.5f, 0, 0}}), whole({{0, 1, 0, 0}}), fading({{0, 1, -1, -1}, {1, 0, -1, -1}});
    for (const SmoothingCurves& nothing : {SmoothingCurves{}, {whole, {}, {}}})
        EXPECT_THAT(ZorvBattleProcessedProbability(battle, nothing).AttackerLossChances(),
                    Pointwise(FloatNear(1e-6f), battle->AttackerLossChances()));
    // The first curve scales the defender's chance to win.
    EXPECT_NEAR(ZorvBattleProcessedProbability(battle, {half, {}, {}}).DefenderWinChance(),
                battle->DefenderWinChance() / 2, 1e-6);

    // Has to come before the larger battle is processed, as Last follows the latest one.
    EXPECT_TRUE(ZorvBattleProcessedProbability::IsEqual(&ZorvBattleProcessedProbability::Last(), battle.get()));
    EXPECT_FALSE(ZorvBattleProcessedProbability::IsEqual(nullptr, battle.get()));
    EXPECT_FALSE(ZorvBattleProcessedProbability().IsValid());

    auto large = Battle::GetProbability(12, 12);
    // The other two curves thin out the unlikely losses but leave the chance to win as it was.
    ZorvBattleProcessedProbability narrow(large, {{}, fading, fading});
    EXPECT_NEAR(narrow.AttackerWinChance(), large->AttackerWinChance(), 1e-6);
    EXPECT_LT(narrow.AttackerLossChances()[0], large->AttackerLossChances()[0] / 10) << "rare ends become rarer";
    // Halving the defender's chance raises the attacker's, so a smaller army already reaches 0.8.
    EXPECT_GT(Battle::CalculateIdealAttackUnits(5, 0.8f),
              Battle::CalculateIdealAttackUnits(5, 0.8f, {}, {half, {}, {}}));
}

TEST(OlderOdds, KnowHowManyAttackersAreNeeded)
{
    struct Case {
        int defenders;
        float threshold;
        int attackers;
    };
    // The answer is the smallest army that reaches the threshold. Even an empty field needs one
    // attacker.
    for (auto [defenders, threshold, attackers] : {Case{10, 0.5f, 10}, {3, 0.5f, 4}, {5, 0.8f, 8}, {0, 0.5f, 1}})
        EXPECT_EQ(Battle::CalculateIdealAttackUnits(defenders, threshold), attackers) << defenders;
    // A full 1 is handled like 0.99, since no number of attackers makes a win entirely certain.
    EXPECT_EQ(Battle::CalculateIdealAttackUnits(4, 1), Battle::CalculateIdealAttackUnits(4, 0.99f));
    // With -5 even a six counts only as 1, which beats no die, so the search ends at its limit.
    EXPECT_EQ(Battle::CalculateIdealAttackUnits(1, 0.5f, {.attackerDiceModifier = -5}), 50) << "no army is enough";
}

TEST(OlderOdds, FollowALineForLargeArmies)
{
    Battle::ClearCache();
    EXPECT_EQ(Battle::EstimateAttackerWinChance(30, 20), Battle::CalculateAttackerWinChance(30, 20));
    EXPECT_EQ(Battle::EstimateAttackerWinChance(60, 100), 0);
    const int counted = Battle::CacheCount();
    // 120 to 200 is the same ratio as 60 to 100, so no further battles have to be calculated.
    EXPECT_EQ(Battle::EstimateAttackerWinChance(120, 200), 0);
    EXPECT_EQ(Battle::CacheCount(), counted) << "the same ratio has its line already";
    EXPECT_NEAR(Battle::EstimateIdealAttackUnits(60, 0.5f), Battle::CalculateIdealAttackUnits(60, 0.5f), 2);
}
