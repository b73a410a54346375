#pragma once
#include "dice/older/ZorvBattleProbability.h"
#include "engine/base/Curve.h"

// Curves from 0 to 1 that reshape the odds of a battle. An empty one changes nothing.
struct SmoothingCurves {
    Curve winChanceSmoothing;   // what is left of the weaker side's win chance
    Curve unitsKilledSmoothing; // how much an outcome counts, from the likeliest to one that hardly happens
    Curve lowUnitsSmoothing;    // the same between small armies; needed with the one before
};

// The odds of a battle, reshaped by curves. The battle itself stays as it is.
class ZorvBattleProcessedProbability final : public IZorvBattleProbability {
public:
    ZorvBattleProcessedProbability() = default; // of no battle, never valid
    ZorvBattleProcessedProbability(std::shared_ptr<const ZorvBattleProbability> battleProbability,
                                   SmoothingCurves curves);
    static const ZorvBattleProcessedProbability& Last(); // a copy of the newest
    // Whether it comes from this battle, or from one with the same armies and dice.
    static bool IsEqual(const ZorvBattleProcessedProbability* processedProbability,
                        const ZorvBattleProbability* probability);
    void Recalculate();

    int AttackUnits() const override { return _battleProbability ? _battleProbability->AttackUnits() : 0; }
    int DefendUnits() const override { return _battleProbability ? _battleProbability->DefendUnits() : 0; }
    const DiceSettings& Dice() const override;
    bool IsValid() const override { return _battleProbability && _battleProbability->IsValid(); }

private:
    void ApplyWinChanceSmoothing();
    void ApplyUnitsKilledSmoothing();

    std::shared_ptr<const ZorvBattleProbability> _battleProbability;
    SmoothingCurves _curves;
};
