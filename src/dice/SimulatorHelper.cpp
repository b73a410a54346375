/*
 * Answers questions about win chances from the tables of WinChanceCache and picks plausible faces
 * for dice that odds decided. The search for the ideal number of units reads many chances from one
 * table, and its answers are kept for each thread, so a repeated question needs neither a lock nor
 * a table.
 */
#include "dice/SimulatorHelper.h"
#include "dice/WinChanceCache.h"
#include "dice/battleRandom/RNGUtil.h"
#include "dice/util/MathUtil.h"
#include <array>
#include <numeric>

namespace Qel::Dice {

using Utility::MathUtil;

namespace {
// What this thread was told: AI players ask the same a million times.
struct IdealUnits {
    // 0 marks an unused entry. It can't match a question, because CalculateIdealUnits answers
    // those with fewer than 1 defender itself.
    int defendUnits = 0;
    float threshold = 0;
    RoundConfig round;
    std::optional<BalanceConfig> balance;
    int units = 0;
};
thread_local std::array<IdealUnits, 256> idealUnits;

int FindIdealUnits(int defendUnits, float threshold, const RoundConfig& roundConfig,
                   const std::optional<BalanceConfig>& balanceConfig)
{
    // A first guess that the loops below correct one unit at a time: 10 defenders give 10 units
    // for a chance of 0.5 and 18 for 0.9. This relies on the chance rising with the attackers.
    int units = MathUtil::RoundToInt(threshold * 2 * float(defendUnits));
    std::shared_ptr<WinChanceInfo> table; // the same for nearly all of them
    auto winChance = [&](int attackUnits) {
        const int largest = std::max(attackUnits, defendUnits);
        // Size() is one more than the largest unit count in the table, so an equal count already
        // needs a larger one.
        if (!table || table->Size() <= largest) {
            table = WinChanceCache::Get(largest, roundConfig, balanceConfig);
            table->Calculate();
        }
        return table->WinChances(attackUnits, defendUnits);
    };
    if (winChance(units) >= threshold) {
        while (units - 1 >= 2 && winChance(units - 1) > threshold) --units;
        return units;
    }
    do ++units;
    while (winChance(units) < threshold);
    return units;
}
} // namespace

int SimulatorHelper::GetBalancedDiceRoll(RNG::IRNG& rng, std::span<const int> diceRolls)
{
    constexpr int faceCount = 6;
    constexpr float lowShare = 0.13666667f, averageShare = 0.18666667f;
    if (diceRolls.size() != faceCount) return RNG::RNGUtil::GetDiceRoll(rng);

    const auto total = float(std::accumulate(diceRolls.begin(), diceRolls.end(), int64_t(0)));
    std::array<int, faceCount> low, average;
    std::size_t lowCount = 0, averageCount = 0;
    // A fair share is 1/6, about 0.167. Counts of 10, 20, 20, 20, 20, 10 give shares of 0.1 and
    // 0.2, so face 0 or 5 comes. If all counts are 0 the share is not a number, both comparisons
    // fail, and a plain die is thrown at the end.
    for (int face = 0; face < faceCount; ++face) {
        float share = float(diceRolls[face]) / total;
        if (share < lowShare)
            low[lowCount++] = face;
        else if (share < averageShare)
            average[averageCount++] = face;
    }
    if (lowCount) return RNG::RNGUtil::GetElement(rng, std::span(low).first(lowCount));
    if (averageCount) return RNG::RNGUtil::GetElement(rng, std::span(average).first(averageCount));
    return RNG::RNGUtil::GetDiceRoll(rng);
}

float SimulatorHelper::CalculateWinChance(const BattleConfig& battleConfig, const RoundConfig& roundConfig,
                                          const std::optional<BalanceConfig>& balanceConfig)
{
    // Fewer attackers than the stop value make this negative, and WinChances throws.
    int attackUnits = battleConfig.AttackUnitCount() - battleConfig.StopUntil();
    int defendUnits = battleConfig.DefendUnitCount();
    auto table = WinChanceCache::Get(std::max(attackUnits, defendUnits), roundConfig, balanceConfig);
    table->Calculate();
    return table->WinChances(attackUnits, defendUnits);
}

int SimulatorHelper::CalculateIdealUnits(int defendUnits, float winChanceThreshold, const RoundConfig& roundConfig,
                                         const std::optional<BalanceConfig>& balanceConfig)
{
    if (defendUnits < 1) return 1;
    const float threshold = MathUtil::Clamp(winChanceThreshold, 0.01f, 0.99f);
    const std::size_t place = std::size_t(defendUnits) + 37 * std::size_t(threshold * 100);
    // Different questions can share a place: at a threshold of 0.5, both 10 and 266 defenders come
    // to place 68. So the whole question is compared, and the newer answer replaces the older.
    IdealUnits& known = idealUnits[place % idealUnits.size()];
    if (known.defendUnits != defendUnits || known.threshold != threshold || known.round != roundConfig ||
        known.balance != balanceConfig)
        known = {defendUnits, threshold, roundConfig, balanceConfig,
                 FindIdealUnits(defendUnits, threshold, roundConfig, balanceConfig)};
    return known.units;
}

} // namespace Qel::Dice
