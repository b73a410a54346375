#pragma once
#include "dice/BalanceConfig.h"
#include "dice/BattleInfo.h"
#include "dice/RoundInfo.h"
#include "dice/battleRandom/RNGConfig.h"
#include "engine/base/DateTime.h"
#include <memory>
#include <optional>
#include <vector>

namespace Qel::Dice {

// Resolves one attack, by single rounds or as a blitz, and counts its losses and dice. The routine forms calculate
// missing odds on other threads; whoever starts one keeps the simulator until it has ended.
class Simulator {
public:
    enum class RoundMethod { DiceRoll = 0, OddsBased = 1 };
    enum class BlitzMethod {
        DiceRoll = 0,        // throws every round
        OddsBasedRound = 1,  // draws every round from its odds
        OddsBasedBattle = 2, // one draw from the odds of the whole battle
        Smart = 3,           // the last one for small armies, the best of the others for large ones
        RoundReduce = 4,     // rounds until both sides are small, then one draw
        Chunked = 5,         // one draw after another for a part of the armies
        ChunkedRatio = 6,    // the same, the parts sized like the armies
        Extrapolate = 7,     // one draw from the odds of a small battle, stretched
    };
    enum class StatusType { Unresolved = 0, AttackerWin = 1, DefenderWin = 2 };

    static constexpr int MaxOddsBasedThreshold = 70;
    // The largest army of which exact odds are calculated: the one above for the default round, else half of it.
    static int GetThresholdCount(const Dice::RoundConfig& roundConfig);

    Simulator(int attackUnitCount, int defendUnitCount);
    explicit Simulator(const Dice::BattleConfig& battleConfig,
                       const Dice::RoundConfig& roundConfig = Dice::RoundConfig::Default(),
                       const RNG::RNGConfig& rngConfig = RNG::RNGConfig::Default());
    // Without a balance configuration the dice are true.
    Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
              const std::optional<BalanceConfig>& balanceConfig,
              const RNG::RNGConfig& rngConfig = RNG::RNGConfig::Default());
    Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
              const std::optional<BalanceConfig>& balanceConfig, RNG::IRNG& rng); // the generator stays the caller's

    void SetRNG(const RNG::RNGConfig& rngConfig);

    void NextRound(RoundMethod method);
    void Blitz(BlitzMethod method);
    Routine NextRoundCoroutine(RoundMethod method);
    Routine BlitzCoroutine(BlitzMethod method, TimeSpan frameTimeBudget); // the most that it takes of a frame, in steps
    void Reset(); // to the start of the battle; the last losses stay

    const Dice::RoundConfig& RoundConfig() const { return _roundConfig; } // before WithBattle
    const Dice::BattleConfig& BattleConfig() const { return _battleConfig; }

    int RemainingAttackCount() const { return _remainingAttackCount; }
    int RemainingDefendCount() const { return _remainingDefendCount; }
    int AttackLossCount() const { return _battleConfig.AttackUnitCount() - _remainingAttackCount; }
    int DefendLossCount() const { return _battleConfig.DefendUnitCount() - _remainingDefendCount; }
    int LastAttackLossCount() const { return _lastAttackLossCount; } // of the last round or draw
    int LastDefendLossCount() const { return _lastDefendLossCount; }
    bool IsComplete() const { return _battleConfig.StopUntil() >= _remainingAttackCount || _remainingDefendCount == 0; }
    bool IsAttackerWin() const { return _remainingDefendCount == 0; }
    StatusType GetStatus() const; // unresolved also where the attack stopped early

    // Faces count from 0.
    const std::vector<int>& AttackDiceRollTally() const { return _attackDiceRollTally; } // how often each face came
    const std::vector<int>& DefendDiceRollTally() const { return _defendDiceRollTally; }
    const std::vector<int>& AttackDiceRolls() const { return _attackDiceRolls; } // in the order thrown
    const std::vector<int>& DefendDiceRolls() const { return _defendDiceRolls; }
    // Of the last round, highest first; empty when odds decided it.
    const std::vector<int>& LastAttackDiceRolls() const { return _lastAttackDiceRolls; }
    const std::vector<int>& LastDefendDiceRolls() const { return _lastDefendDiceRolls; }
    int SimulatedAttackDiceRollCount() const { return _simulatedAttackDiceRollCount; } // decided by odds, not thrown
    int SimulatedDefendDiceRollCount() const { return _simulatedDefendDiceRollCount; }

private:
    Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
              const std::optional<BalanceConfig>& balanceConfig, RNG::IRNG* rng);
    RNG::IRNG& Rng() const;

    void RoundDiceRoll();
    void RoundOddsBased();
    void BlitzOddsBased();
    std::shared_ptr<BattleInfo> StretchedBattle() const; // the odds of a small one, for as many units
    Routine BlitzOddsBasedCoroutine();

    // The units that still fight, without those that the stop value keeps back.
    Dice::BattleConfig Remaining() const;
    float Ratio() const; // of the attackers to the defenders
    bool IsLarge() const;
    BlitzMethod SmartMethod() const;
    Simulator Chunk(float ratio) const; // fights with a part of both armies; by their ratio, unless that is 0
    void ApplySimulation(const Simulator& simulation);
    std::shared_ptr<BattleInfo> SmallBattle() const; // with armies of about the same ratio
    void Draw(const BattleInfo& battle);
    void Lose(int attackLoss, int defendLoss);

    std::unique_ptr<RNG::IRNG> _ownRng;
    RNG::IRNG* _rng;
    Dice::RoundConfig _roundConfig;
    Dice::BattleConfig _battleConfig;
    std::optional<BalanceConfig> _balanceConfig;
    int _threshold;
    int _remainingAttackCount;
    int _remainingDefendCount;
    int _lastAttackLossCount = 0;
    int _lastDefendLossCount = 0;
    std::vector<int> _attackDiceRollTally;
    std::vector<int> _defendDiceRollTally;
    std::vector<int> _attackDiceRolls;
    std::vector<int> _defendDiceRolls;
    std::vector<int> _lastAttackDiceRolls;
    std::vector<int> _lastDefendDiceRolls;
    int _simulatedAttackDiceRollCount = 0;
    int _simulatedDefendDiceRollCount = 0;
};

} // namespace Qel::Dice
