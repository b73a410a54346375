#pragma once
#include <compare>
#include <span>
#include <vector>

// How a battle ends in the older engine, in single precision: the exact odds, or odds that curves have reshaped.
class IZorvBattleProbability {
public:
    struct DiceSettings {
        int diceSides = 6;
        int maxAttackerDice = 3;
        int maxDefenderDice = 2;
        bool favourDefenderOnDraw = true;
        int attackerDiceModifier = 0;
        int defenderDiceModifier = 0;
        auto operator<=>(const DiceSettings&) const = default;
    };
    struct Result {
        int attackerLosses = 0;
        int defenderLosses = 0;
        float resultChance = 0;
    };

    virtual ~IZorvBattleProbability() = default;
    virtual int AttackUnits() const = 0; // all of them fight
    virtual int DefendUnits() const = 0;
    virtual const DiceSettings& Dice() const = 0;
    int DiceSides() const { return Dice().diceSides; }
    int MaxAttackerDice() const { return Dice().maxAttackerDice; }
    int MaxDefenderDice() const { return Dice().maxDefenderDice; }
    bool FavourDefenderOnDraw() const { return Dice().favourDefenderOnDraw; }
    int AttackerDiceModifier() const { return Dice().attackerDiceModifier; }
    int DefenderDiceModifier() const { return Dice().defenderDiceModifier; }
    virtual bool IsValid() const = 0; // calculated

    // Entry i: the chance that this side wins and has lost i units. The last entry is the other side's win.
    std::span<const float> AttackerLossChances() const { return _attackerLossChances; }
    std::span<const float> DefenderLossChances() const { return _defenderLossChances; }
    float AttackerWinChance() const { return _defenderLossChances.empty() ? 0 : _defenderLossChances.back(); }
    float DefenderWinChance() const { return _attackerLossChances.empty() ? 0 : _attackerLossChances.back(); }

    Result GetResult(float chanceValue) const; // of a number from 0, the attacker's best, to 1
    // Above 0 when the attacker had more luck than usual, 0 for a battle that isn't over.
    int GetLuck(int attackerLosses, int defenderLosses) const;

protected:
    void Normalize(); // both win chances add up to 1, and the losses of a side to its win chance

    std::vector<float> _attackerLossChances, _defenderLossChances;
};
