/*
 * Answers small battles directly through SimulatorHelper and larger ones from a straight line
 * fitted to battles that are still small enough for it. The estimates first compare the army with
 * its threshold, then look for a line in EstimatorCache, and fit and store one when there is none.
 * Win chances are fitted for a fixed ratio of the armies over the size of the larger one, ideal
 * units over the number of defenders. The hash keys merely find an entry; the Question stored with
 * it decides whether the line fits.
 */
#include "dice/Estimator.h"
#include "dice/EstimatorCache.h"
#include "dice/SimulatorHelper.h"
#include "dice/util/HashCode.h"
#include "dice/util/MathUtil.h"
#include <array>
#include <stdexcept>

namespace Qel::Dice {

using Utility::HashCode;
using Utility::MathUtil;
using Utility::SimpleLinearRegression;

namespace {
// Unsigned arithmetic lets the products wrap round, where a signed overflow would be undefined.
// Callers turn the finished key into an int.
uint32_t Key(auto value)
{
    return HashCode::Of(value) * 2020497085u - 1975933627u;
}

uint32_t Factor(uint32_t hash)
{
    return hash + HashCode::factor;
}

uint32_t Factor(const RoundConfig& roundConfig, const std::optional<BalanceConfig>& balanceConfig)
{
    uint32_t factor = Factor(uint32_t(roundConfig.GetHashCode()));
    return balanceConfig ? factor * Factor(uint32_t(balanceConfig->GetHashCode())) : factor;
}

// One side has so many units, the other as many as the ratio of attackers to defenders says.
BattleConfig Sample(int largerUnits, double ratio)
{
    // A ratio of 2 with 400 units gives 400 attackers against 200 defenders, and 0.5 gives 200
    // against 400. A very lopsided ratio such as 0.001 would round to 0 units, so the smaller side
    // keeps at least one.
    int smallerUnits = MathUtil::RoundToInt(ratio >= 1 ? largerUnits / ratio : ratio * largerUnits);
    smallerUnits = std::max(1, smallerUnits);
    return ratio >= 1 ? BattleConfig(largerUnits, smallerUnits, 0) : BattleConfig(smallerUnits, largerUnits, 0);
}

EstimatorCache::Line FitWinChances(double ratio, const RoundConfig& roundConfig,
                                   const std::optional<BalanceConfig>& balanceConfig)
{
    std::array<double, Estimator::WinChanceThreshold - Estimator::WinChanceOffset> units, chances;
    for (std::size_t i = 0; i < units.size(); ++i) {
        // The ten samples have 391 to 400 units on the larger side, so each is within the exact
        // range.
        int larger = Estimator::WinChanceOffset + 1 + int(i);
        units[i] = larger;
        chances[i] = SimulatorHelper::CalculateWinChance(Sample(larger, ratio), roundConfig, balanceConfig);
    }
    return SimpleLinearRegression::GetEquation(units, chances);
}

EstimatorCache::Line FitIdealUnits(float winChanceThreshold, const RoundConfig& roundConfig,
                                   const std::optional<BalanceConfig>& balanceConfig)
{
    std::array<int, Estimator::IdealUnitThreshold> attackUnits, defendUnits;
    for (std::size_t i = 0; i < defendUnits.size(); ++i) {
        // The samples are the defenders from 1 to 70, each paired with the attackers it takes.
        // Defenders are the x of the line, so EstimateIdealUnits evaluates it at defendUnits.
        defendUnits[i] = int(i) + 1;
        attackUnits[i] =
            SimulatorHelper::CalculateIdealUnits(defendUnits[i], winChanceThreshold, roundConfig, balanceConfig);
    }
    return SimpleLinearRegression::GetEquation(defendUnits, attackUnits);
}
} // namespace

double Estimator::EstimateWinChance(const BattleConfig& battleConfig, const RoundConfig& roundConfig,
                                    const std::optional<BalanceConfig>& balanceConfig)
{
    if (battleConfig.IsEarlyStop())
        throw std::invalid_argument("Estimate win chance does not support stop until greater than 0");
    int attackUnits = battleConfig.AttackUnitCount(), defendUnits = battleConfig.DefendUnitCount();
    if (std::max(attackUnits, defendUnits) <= WinChanceThreshold)
        return SimulatorHelper::CalculateWinChance(battleConfig, roundConfig, balanceConfig);

    // Ratios are rounded in steps of 0.01 of their logarithm, about 2.3 percent, so that similar
    // battles share a line. 1000 against 490 and 1000 against 489 both come to 0.31, a ratio of
    // about 2.04. On this scale a ratio and its inverse are rounded alike.
    double ratio = std::pow(10, MathUtil::RoundToNearest(std::log10(double(attackUnits) / defendUnits), 0.01));
    int key = int(Key(ratio) * Factor(roundConfig, balanceConfig));
    // The line depends on the ratio and not on one army's size, so defendUnits is 0 in the
    // question.
    EstimatorCache::Question question{ratio, 0, roundConfig, balanceConfig};
    EstimatorCache::Line line;
    if (!EstimatorCache::TryGetWinChance(key, question, line)) {
        line = FitWinChances(ratio, roundConfig, balanceConfig);
        EstimatorCache::AddWinChance(key, question, line);
    }
    // The x is the side that the rounded ratio makes the larger, as in Sample. Far beyond the
    // samples the line can leave the range from 0 to 1, hence the clamp.
    return MathUtil::Clamp01(line.EvaluateY(ratio >= 1 ? attackUnits : defendUnits));
}

std::shared_ptr<WinChanceInfo> Estimator::WinChanceTable(const BattleConfig& battleConfig,
                                                         const RoundConfig& roundConfig,
                                                         const std::optional<BalanceConfig>& balanceConfig)
{
    int larger = std::max(battleConfig.AttackUnitCount(), battleConfig.DefendUnitCount());
    // Larger battles are fitted from samples of at most 400 units, so no larger table is asked
    // for.
    return WinChanceCache::Get(std::min(larger, WinChanceThreshold), roundConfig, balanceConfig);
}

int Estimator::EstimateIdealUnits(int defendUnits, float winChanceThreshold, const RoundConfig& roundConfig,
                                  const std::optional<BalanceConfig>& balanceConfig)
{
    if (defendUnits <= IdealUnitThreshold)
        return SimulatorHelper::CalculateIdealUnits(defendUnits, winChanceThreshold, roundConfig, balanceConfig);

    int key = int(Key(defendUnits) * Factor(HashCode::Of(winChanceThreshold)) * Factor(roundConfig, balanceConfig));
    EstimatorCache::Question question{winChanceThreshold, defendUnits, roundConfig, balanceConfig};
    EstimatorCache::Line line;
    if (!EstimatorCache::TryGetIdealUnit(key, question, line)) {
        line = FitIdealUnits(winChanceThreshold, roundConfig, balanceConfig);
        EstimatorCache::AddIdealUnit(key, question, line);
    }
    // The line gives fractions, but an army has whole units. For 100 defenders it is read at 100,
    // beyond the 70 it was fitted to.
    return MathUtil::RoundToInt(line.EvaluateY(defendUnits));
}

} // namespace Qel::Dice
