#pragma once
#include "dice/older/IZorvBattleProbability.h"
#include <memory>

struct SmoothingCurves;

// The exact odds of battles to the end, as the game had them before Qel::Dice, and estimates for large armies. Its dice
// can be modified. Main thread only.
class ZorvBattleProbability final : public IZorvBattleProbability {
public:
    enum class CalculationMethod {
        CacheTree = 0,               // from the odds of smaller battles, which stay in the cache
        CacheTreeChild = 1,          // the same, for one of those
        DepthFirstTreeTraversal = 2, // every way the rounds can fall: for small armies only
        SmartDepthFirstTreeTraversal = 3,
        ProcessQueue = 4, // leaves out what hardly ever happens
        ProcessStack = 5,
    };

    // The same one for the same battle, until the cache is cleared.
    static std::shared_ptr<ZorvBattleProbability>
    GetProbability(int attackUnits, int defendUnits, const DiceSettings& dice = {}, bool autoCalculate = true);
    static std::shared_ptr<ZorvBattleProbability> Last(); // the newest, or none
    static int CacheCount();                              // with the lines behind the estimates
    static void ClearCache();

    static float CalculateAttackerWinChance(int attackUnits, int defendUnits, const DiceSettings& dice = {});
    // Exact up to 50 units on the larger side, beyond along a line that is fitted once for each ratio.
    static float EstimateAttackerWinChance(int attackUnits, int defendUnits, const DiceSettings& dice = {});
    // How many attackers reach the win chance, which counts as 0.01 to 0.99. The search ends at 20 times the defenders,
    // at least 50: with some modifiers no army is ever enough.
    static int CalculateIdealAttackUnits(int defendUnits, float attackSuccessThreshold, const DiceSettings& dice = {});
    static int CalculateIdealAttackUnits(int defendUnits, float attackSuccessThreshold, const DiceSettings& dice,
                                         const SmoothingCurves& curves);
    static int EstimateIdealAttackUnits(int defendUnits, float attackSuccessThreshold, const DiceSettings& dice = {});

    void CalculateProbability(CalculationMethod calculationMethod = CalculationMethod::CacheTree); // only once
    // Instead, a guess that no round is thrown for: a side loses about as many units as the other one has.
    void CalculateProbabilityQuickEstimate();
    CalculationMethod Method() const { return _calculationMethod; } // the last one used

    int AttackUnits() const override { return _attackUnits; }
    int DefendUnits() const override { return _defendUnits; }
    const DiceSettings& Dice() const override { return _dice; }
    bool IsValid() const override { return _isReady; }
    static bool IsEqual(const ZorvBattleProbability* probability, int attackUnits, int defendUnits,
                        const DiceSettings& dice = {});
    bool operator==(const ZorvBattleProbability& other) const // the same battle, calculated or not
    {
        return IsEqual(this, other._attackUnits, other._defendUnits, other._dice);
    }
    int GetHashCode() const;

private:
    struct RoundInfo {
        float chance;
        int remainingAttackUnits, remainingDefendUnits;
        bool IsComplete() const { return remainingAttackUnits < 1 || remainingDefendUnits < 1; }
    };

    ZorvBattleProbability(int attackUnits, int defendUnits, const DiceSettings& dice);
    void Clear();
    void Count(const RoundInfo& end);
    std::vector<RoundInfo> Outcomes(const RoundInfo& before) const; // of the next round, from the attacker's best
    void CalculateProbabilityCacheTree();
    void CalculateProbabilityDepthFirst(const RoundInfo& from);
    void CalculateProbabilityProcess(bool isQueue);

    int _attackUnits, _defendUnits;
    DiceSettings _dice;
    bool _isReady = false;
    CalculationMethod _calculationMethod = CalculationMethod::CacheTree;
};
