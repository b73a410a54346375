#pragma once
#include "dice/Published.h"
#include "dice/RoundConfig.h"
#include "dice/util/ByteBuffer.h"
#include "engine/scene/Routine.h"
#include <memory>
#include <span>

namespace Qel::Dice {

// The exact odds of one round of dice. RoundCache holds one for each configuration; it is empty until calculated.
class RoundInfo : public std::enable_shared_from_this<RoundInfo> {
public:
    RoundInfo() = default;
    explicit RoundInfo(const RoundConfig& config) : _config(config) {}

    const RoundConfig& Config() const { return _config; } // the round as thrown, after WithBattle
    // Entry i: the chance that the attacker loses i units and the defender the rest of the challenges.
    std::span<const double> AttackLossChances() const;
    bool IsReady() const { return !AttackLossChances().empty(); }

    void Calculate();             // from any thread
    Routine CalculateCoroutine(); // on a thread of its own

    int GetByteLength() const;
    void WriteBytes(Utility::ByteBuffer& buffer) const;
    void ReadBytes(Utility::ByteBuffer& buffer);

private:
    RoundConfig _config;
    Published<Utility::DoubleArray> _attackLossChances;
};

} // namespace Qel::Dice
