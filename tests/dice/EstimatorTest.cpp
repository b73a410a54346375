/*
 * Compares the quick estimates of battles with the exact tables of win chances and checks how
 * those tables are cached. WinChanceCache hands out shared tables that are replaced when a larger
 * one is needed; SimulatorHelper answers exactly, Estimator approximately for large armies. The
 * cache outlives a single test, so a test that counts its entries has to clear it first.
 */
#include "dice/Estimator.h"
#include "dice/EstimatorCache.h"
#include "dice/SimulatorHelper.h"
#include <cmath>
#include <gtest/gtest.h>

using namespace Qel::Dice;

namespace {
const RoundConfig standard = RoundConfig::Default();
// An empty optional means plain dice without balance.
const std::optional<BalanceConfig> trueDice, balancedDice = BalanceConfig::Default();

double Estimate(int attack, int defend, const std::optional<BalanceConfig>& balance = trueDice)
{
    // The third figure must be zero, as the estimator throws for anything greater.
    return Estimator::EstimateWinChance({attack, defend, 0}, standard, balance);
}
} // namespace

TEST(Estimator, TablesGrowByPowersOfTwo)
{
    WinChanceCache::Clear();
    auto first = WinChanceCache::Get(10, standard, trueDice);
    // Room is made for the next power of two plus the row for zero units: 10 gives 64 + 1. So 64
    // still fits, while 65 needs 128 + 1.
    EXPECT_EQ(first->Size(), 65);
    EXPECT_EQ(WinChanceCache::Get(64, standard, trueDice), first);
    EXPECT_EQ(WinChanceCache::Get(65, standard, trueDice)->Size(), 129);
    WinChanceCache::Get(10, standard, balancedDice);
    EXPECT_EQ(WinChanceCache::Cache().size(), 2u) << "one with balance, one without";
    first->Calculate();
    // With one die each the defender wins ties, so the attacker wins 15 of the 36 pairs.
    EXPECT_FLOAT_EQ(first->WinChances(1, 1), 15 / 36.0f) << "who holds a replaced table keeps using it";
    EXPECT_THROW(first->WinChances(65, 1), std::out_of_range);
}

TEST(Estimator, KnowsWhatAnAttackNeeds)
{
    // Stopping at 2 leaves 5 - 2 = 3 units to fight with.
    EXPECT_FLOAT_EQ(SimulatorHelper::CalculateWinChance({5, 3, 2}, standard, trueDice),
                    SimulatorHelper::CalculateWinChance({3, 3, 0}, standard, trueDice));
    EXPECT_EQ(SimulatorHelper::CalculateIdealUnits(0, 0.5f, standard, trueDice), 1);
    // A chance of 1.5 can't be reached, so the threshold is treated as 0.99.
    EXPECT_EQ(SimulatorHelper::CalculateIdealUnits(7, 1.5f, standard, trueDice),
              SimulatorHelper::CalculateIdealUnits(7, 0.99f, standard, trueDice));
    for (int defend : {2, 5, 20, 70})
        for (float threshold : {0.3f, 0.6f, 0.9f}) {
            int units = Estimator::EstimateIdealUnits(defend, threshold, standard, balancedDice);
            EXPECT_GE(Estimate(units, defend, balancedDice), threshold) << defend;
            // The answer should be the smallest army that suffices: one unit fewer must not exceed
            // the threshold.
            if (units > 2) {
                EXPECT_LE(Estimate(units - 1, defend, balancedDice), threshold) << defend;
            }
        }
}

TEST(Estimator, GoesOnAlongALineForLargeArmies)
{
    // At 400 units the estimate still equals the exact value; the larger armies below are only
    // held to within 0.1.
    EXPECT_EQ(Estimate(400, 10), SimulatorHelper::CalculateWinChance({400, 10, 0}, standard, trueDice));
    // The same question asked of the exact table. Similar ratios share a line.
    for (auto [attack, defend] : {std::pair(450, 430), {430, 450}, {420, 470}, {500, 490}})
        EXPECT_NEAR(Estimate(attack, defend),
                    SimulatorHelper::CalculateWinChance({attack, defend, 0}, standard, trueDice), 0.1)
            << attack << " against " << defend;
    EXPECT_GT(Estimate(3000, 2500), 0.99);
    EXPECT_FLOAT_EQ(Estimate(401, 10), 1);

    int ideal = Estimator::EstimateIdealUnits(100, 0.7f, standard, trueDice);
    EXPECT_NEAR(ideal, SimulatorHelper::CalculateIdealUnits(100, 0.7f, standard, trueDice), 3);

    try {
        Estimator::EstimateWinChance({5, 3, 1}, standard, trueDice);
        FAIL();
    } catch (const std::invalid_argument& refusal) {
        EXPECT_STREQ(refusal.what(), "Estimate win chance does not support stop until greater than 0");
    }
}

// These two questions have the same 32-bit key.
TEST(Estimator, DoesntMixUpQuestionsWithOneKey)
{
    // The first question must stay below 75 and the second above 80, so an answer reused by key
    // alone breaks one of them. The second round also asks the first question after the second was
    // answered.
    for (int round = 0; round < 2; ++round) {
        EXPECT_LT(Estimator::EstimateIdealUnits(87, 0.05f, standard, trueDice), 75);
        EXPECT_GT(Estimator::EstimateIdealUnits(87, 0.8f, standard, trueDice), 80);
    }
}
