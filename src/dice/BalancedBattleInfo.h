#pragma once
#include "dice/BalanceConfig.h"
#include "dice/BattleInfo.h"

namespace Qel::Dice {

// The odds of a battle with balanced dice. Each belongs to the one who made it; none is cached.
class BalancedBattleInfo : public BattleInfo {
public:
    // Takes over the exact odds of a battle, still to be balanced.
    BalancedBattleInfo(const BattleInfo& battleInfo, const BalanceConfig& balanceConfig);
    BalancedBattleInfo(const BalanceConfig& balanceConfig, const Dice::BattleConfig& battleConfig,
                       const Dice::RoundConfig& roundConfig);

    bool IsReady() const override { return _balanceApplied && BattleInfo::IsReady(); }
    void Calculate() override;
    void ApplyBalance(); // once
    std::shared_ptr<BattleInfo> Extrapolate(const Dice::BattleConfig& battleConfig,
                                            double attackWinChance) const override;

private:
    struct Shape;
    void Balance(Odds odds);
    void ApplyWinChanceCutoff(Shape& shape) const;
    void ApplyWinChancePower(Shape& shape) const;
    void ApplyOutcomeCutoff(Shape& shape) const;
    void ApplyOutcomePower(Shape& shape) const;

    BalanceConfig _balanceConfig;
    std::atomic<bool> _balanceApplied = false;
};

} // namespace Qel::Dice
