#pragma once
#include <memory>
#include <span>
#include <vector>

// The odds of one round of dice in the older engine: every throw is counted. Dice can be modified, which those of
// Qel::Dice::RoundInfo can't. Main thread only.
class ZorvRoundProbability {
public:
    // How many dice fall, and how they are read.
    struct Round {
        int attackerDice = 3;
        int defenderDice = 2;
        int diceSides = 6;
        bool favourDefenderOnDraw = true;
        int attackerModifier = 0; // added to each die, which stays between 1 and its highest face
        int defenderModifier = 0;
        auto operator<=>(const Round&) const = default;
    };
    struct Result {
        int attackerLosses = 0;
        int defenderLosses = 0;
    };
    struct DiceRollComparer { // the highest die comes first
        bool operator()(int x, int y) const { return x > y; }
    };

    // The same one for the same round, until the cache is cleared.
    static std::shared_ptr<ZorvRoundProbability> GetProbability(const Round& round, bool autoCalculate = true);
    static std::shared_ptr<ZorvRoundProbability> Last(); // the newest, or none
    static int CacheCount();
    static void ClearCache();

    static bool IsEqual(const ZorvRoundProbability* probability, const Round& round);
    bool operator==(const ZorvRoundProbability& other) const { return _round == other._round; } // calculated or not
    int GetHashCode() const;

    void CalculateProbability();
    bool IsValid() const { return _isReady; }
    int ChallengeCount() const; // pairs of dice that are compared
    // Entry i: the chance that this side loses i units.
    std::span<const float> AttackerLossChances() const { return _attackerLossChances; }
    std::span<const float> DefenderLossChances() const { return _defenderLossChances; }
    float AttackerWinChance() const { return _attackerLossChances[0]; } // without any loss
    Result GetResult(float chanceValue) const;                          // of a number from 0, the attacker's best, to 1

private:
    explicit ZorvRoundProbability(const Round& round);

    Round _round;
    std::vector<float> _attackerLossChances, _defenderLossChances;
    bool _isReady = false;
};
