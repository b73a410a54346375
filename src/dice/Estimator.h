#pragma once
#include "dice/WinChanceCache.h"

namespace Qel::Dice {

// Win chances and army sizes for battles of any size: exact for ordinary armies, along a fitted line beyond. For the
// main thread only.
class Estimator {
public:
    static constexpr int WinChanceThreshold = 400; // exact while the larger side has no more units
    static constexpr int WinChanceOffset = 390;    // the line is fitted from here up to the threshold
    static constexpr int IdealUnitThreshold = 70;  // exact while the defender has no more units

    // The attacker's chance, 0 to 1, to win the battle to the end; a stop value is refused.
    static double EstimateWinChance(const BattleConfig& battleConfig, const RoundConfig& roundConfig,
                                    const std::optional<BalanceConfig>& balanceConfig);
    // The table that the estimate reads. Who can wait calculates it in the background first.
    static std::shared_ptr<WinChanceInfo> WinChanceTable(const BattleConfig& battleConfig,
                                                         const RoundConfig& roundConfig,
                                                         const std::optional<BalanceConfig>& balanceConfig);
    // How many attacking units reach the win chance.
    static int EstimateIdealUnits(int defendUnits, float winChanceThreshold, const RoundConfig& roundConfig,
                                  const std::optional<BalanceConfig>& balanceConfig);
};

} // namespace Qel::Dice
