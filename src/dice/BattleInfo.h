#pragma once
#include "dice/Published.h"
#include "dice/RoundConfig.h"
#include "dice/util/ByteBuffer.h"
#include "engine/scene/Routine.h"
#include <memory>
#include <span>

namespace Qel::Dice {

// The exact odds of how a whole battle ends. BattleCache holds those without a stop value; it is empty until
// calculated.
class BattleInfo : public std::enable_shared_from_this<BattleInfo> {
public:
    explicit BattleInfo(const Dice::RoundConfig& roundConfig) : _roundConfig(roundConfig) {}
    BattleInfo(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig)
        : _battleConfig(battleConfig), _roundConfig(roundConfig)
    {
    }
    virtual ~BattleInfo() = default;

    const Dice::BattleConfig& BattleConfig() const { return _battleConfig; }
    const Dice::RoundConfig& RoundConfig() const { return _roundConfig; } // before WithBattle

    // Entry i: the chance that the attacker wins and has lost i units. The last entry, all units lost, is the
    // defender's win; it stays 0 where the attack stops early.
    std::span<const double> AttackLossChances() const;
    // Entry i: the chance that the attack fails or stops and the defender has lost i units. The last entry is the
    // attacker's win.
    std::span<const double> DefendLossChances() const;
    double AttackWinChance() const;
    double DefendWinChance() const;
    double UnresolvedChance() const; // the attack stops before anybody has won

    virtual bool IsReady() const;
    virtual void Calculate();     // from any thread
    Routine CalculateCoroutine(); // on a thread of its own

    // These odds stretched over a much larger battle, with the attacker's win chance given, or this one's if that is
    // below 0. None when nothing is calculated yet.
    virtual std::shared_ptr<BattleInfo> Extrapolate(const Dice::BattleConfig& battleConfig,
                                                    double attackWinChance) const;

    int GetByteLength() const;
    void WriteBytes(Utility::ByteBuffer& buffer) const;
    void ReadBytes(Utility::ByteBuffer& buffer);

protected:
    struct Odds {
        Utility::DoubleArray attackLossChances;
        Utility::DoubleArray defendLossChances;
    };
    Odds CalculateOdds() const;
    Odds ExtrapolateOdds(const Dice::BattleConfig& battleConfig, double attackWinChance) const;

    Dice::BattleConfig _battleConfig;
    Dice::RoundConfig _roundConfig;
    Published<Odds> _odds;
};

} // namespace Qel::Dice
