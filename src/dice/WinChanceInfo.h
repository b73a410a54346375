#pragma once
#include "dice/BalanceConfig.h"
#include "dice/Published.h"
#include "dice/RoundConfig.h"
#include "engine/scene/Routine.h"
#include <memory>
#include <optional>
#include <vector>

namespace Qel::Dice {

// The attacker's chance to win a battle to the end, for all unit counts below a size. Empty until calculated.
class WinChanceInfo : public std::enable_shared_from_this<WinChanceInfo> {
public:
    explicit WinChanceInfo(int size, const Dice::RoundConfig& roundConfig = Dice::RoundConfig::Default(),
                           const std::optional<Dice::BalanceConfig>& balanceConfig = {})
        : _size(size), _roundConfig(roundConfig), _balanceConfig(balanceConfig)
    {
    }

    int Size() const { return _size; }
    const Dice::RoundConfig& RoundConfig() const { return _roundConfig; }
    const std::optional<Dice::BalanceConfig>& BalanceConfig() const { return _balanceConfig; }

    bool IsReady() const { return !_winChances.Get().empty(); }
    float WinChances(int attackUnits, int defendUnits) const; // throws where the table has no such entry

    void Calculate();             // from any thread
    Routine CalculateCoroutine(); // on a thread of its own

    // What balanced dice make of a win chance; the balance configuration must be there.
    float ApplyBalance(float winChance) const;

private:
    float ApplyWinChanceCutoff(float winChance) const;
    float ApplyWinChancePower(float winChance) const;
    float ApplyOutcomeCutoff(float winChance) const;

    int _size;
    Dice::RoundConfig _roundConfig;
    std::optional<Dice::BalanceConfig> _balanceConfig;
    Published<std::vector<float>> _winChances;
};

} // namespace Qel::Dice
