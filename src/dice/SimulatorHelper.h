#pragma once
#include "dice/BalanceConfig.h"
#include "dice/RoundConfig.h"
#include "dice/battleRandom/IRNG.h"
#include <optional>
#include <span>

namespace Qel::Dice {

// What one asks before an attack, how likely it is to succeed and how many units it takes, and the faces of dice that
// were never thrown.
class SimulatorHelper {
public:
    // A face, 0 to 5, for a die that was decided by odds: one that came too rarely so far, by a player's counts of the
    // six faces.
    static int GetBalancedDiceRoll(RNG::IRNG& rng, std::span<const int> diceRolls);

    // The attacker's exact chance to win, or to win before only StopUntil units are left. Calculates the table it
    // needs.
    static float CalculateWinChance(const BattleConfig& battleConfig, const RoundConfig& roundConfig,
                                    const std::optional<BalanceConfig>& balanceConfig);
    // How many attacking units reach the win chance (0.01 to 0.99).
    static int CalculateIdealUnits(int defendUnits, float winChanceThreshold, const RoundConfig& roundConfig,
                                   const std::optional<BalanceConfig>& balanceConfig);
};

} // namespace Qel::Dice
