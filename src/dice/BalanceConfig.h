#pragma once

namespace Qel::Dice {

// How balanced dice reshape the odds of a battle: they make the likely likelier and the freakish impossible. Where a
// balance configuration is missing, the dice are true.
class BalanceConfig {
public:
    constexpr BalanceConfig(double winChanceCutoff, double winChancePower, double outcomeCutoff, double outcomePower)
        : _winChanceCutoff(winChanceCutoff), _winChancePower(winChancePower), _outcomeCutoff(outcomeCutoff),
          _outcomePower(outcomePower)
    {
    }
    static constexpr BalanceConfig Default() { return {0.05, 1.3, 0.1, 1.8}; }

    constexpr double WinChanceCutoff() const { return _winChanceCutoff; } // a side with no better chance loses for sure
    constexpr double WinChancePower() const { return _winChancePower; }   // above 1 helps the favourite
    constexpr double OutcomeCutoff() const { return _outcomeCutoff; }     // taken off both ends of the list of outcomes
    constexpr double OutcomePower() const { return _outcomePower; }       // above 1 gathers losses around the likeliest

    int GetHashCode() const;
    constexpr bool operator==(const BalanceConfig&) const = default;

private:
    double _winChanceCutoff;
    double _winChancePower;
    double _outcomeCutoff;
    double _outcomePower;
};

} // namespace Qel::Dice
