/*
 * Fights one battle, by rounds or as a blitz, and keeps the units left and the dice counts. A step
 * takes the units that still fight from Remaining, throws dice or gets matching odds from a cache,
 * and hands the losses to Lose; chunks are simulators of their own, merged by ApplySimulation. The
 * routines have missing odds calculated on another thread before they draw. All draws of a battle
 * use one generator, so their order decides what a seed gives. Nothing here locks, so two threads
 * must not step the same simulator.
 */
#include "dice/Simulator.h"
#include "dice/BalancedBattleInfo.h"
#include "dice/BattleCache.h"
#include "dice/Estimator.h"
#include "dice/RoundCache.h"
#include "dice/WaitForThread.h"
#include "dice/WaitForTimeBudget.h"
#include "dice/util/MathUtil.h"
#include "engine/base/Log.h"
#include <functional>
#include <stdexcept>

namespace Qel::Dice {

using Utility::MathUtil;

namespace {
// The first entry at which the running sum reaches the share, or -1.
int Walk(std::span<const double> chances, double share)
{
    double sum = 0;
    for (std::size_t i = 0; i < chances.size(); ++i) {
        if (chances[i] <= 0) continue;
        sum += chances[i];
        if (share <= sum) return int(i);
    }
    return -1;
}

// Rounding can leave a share that no entry reaches; then the likeliest comes. The last entry is the other side's win.
int DrawLoss(std::span<const double> chances, double share)
{
    // Neither the walk nor the search for the likeliest may return the last entry. The chances
    // must not be empty, or size() - 1 wraps round.
    auto body = chances.first(chances.size() - 1);
    int loss = Walk(body, share);
    if (loss < 0) MathUtil::Max(body, loss);
    return loss;
}

// The odds of more units than that take too long for a frame.
constexpr int longestInFrame = 50'000;

// Calculates on another thread. What fails there is calculated by the step that needs it.
template <class Info> Routine Prepare(std::shared_ptr<Info> info)
{
    // The routine holds its own shared pointer, so the odds live until the wait is over. After a
    // failure the caller goes on, and its own Calculate tries again.
    try {
        co_await info->CalculateCoroutine();
    } catch (const std::exception& failure) {
        Log::Warning(std::string("Odds were not calculated in the background: ") + failure.what());
    }
}
} // namespace

Simulator::Simulator(int attackUnitCount, int defendUnitCount) : Simulator({attackUnitCount, defendUnitCount, 0}) {}

Simulator::Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
                     const RNG::RNGConfig& rngConfig)
    : Simulator(battleConfig, roundConfig, std::nullopt, rngConfig)
{
}

Simulator::Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
                     const std::optional<BalanceConfig>& balanceConfig, const RNG::RNGConfig& rngConfig)
    : Simulator(battleConfig, roundConfig, balanceConfig, nullptr)
{
    SetRNG(rngConfig);
}

Simulator::Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
                     const std::optional<BalanceConfig>& balanceConfig, RNG::IRNG& rng)
    : Simulator(battleConfig, roundConfig, balanceConfig, &rng)
{
}

// The other constructors end here. Faces are indices into the tallies, so each tally starts with
// one zero for each face.
Simulator::Simulator(const Dice::BattleConfig& battleConfig, const Dice::RoundConfig& roundConfig,
                     const std::optional<BalanceConfig>& balanceConfig, RNG::IRNG* rng)
    : _rng(rng), _roundConfig(roundConfig), _battleConfig(battleConfig), _balanceConfig(balanceConfig),
      _threshold(GetThresholdCount(roundConfig)), _remainingAttackCount(battleConfig.AttackUnitCount()),
      _remainingDefendCount(battleConfig.DefendUnitCount()), _attackDiceRollTally(roundConfig.DiceFaceCount()),
      _defendDiceRollTally(roundConfig.DiceFaceCount())
{
}

void Simulator::SetRNG(const RNG::RNGConfig& rngConfig)
{
    // The assignment destroys the previous own generator, so _rng must be pointed at the new one
    // straight after.
    _ownRng = rngConfig.GetRNG();
    _rng = _ownRng.get();
}

RNG::IRNG& Simulator::Rng() const
{
    if (!_rng) throw std::logic_error("the simulator has no random generator");
    return *_rng;
}

Simulator::StatusType Simulator::GetStatus() const
{
    if (_remainingDefendCount < 1) return StatusType::AttackerWin;
    return _remainingAttackCount < 1 ? StatusType::DefenderWin : StatusType::Unresolved;
}

void Simulator::Reset()
{
    // The generator isn't set back: the next battle goes on with its sequence unless SetRNG is
    // called.
    _remainingAttackCount = _battleConfig.AttackUnitCount();
    _remainingDefendCount = _battleConfig.DefendUnitCount();
    for (auto* tally : {&_attackDiceRollTally, &_defendDiceRollTally}) std::ranges::fill(*tally, 0);
    for (auto* rolls : {&_attackDiceRolls, &_defendDiceRolls, &_lastAttackDiceRolls, &_lastDefendDiceRolls})
        rolls->clear();
    _simulatedAttackDiceRollCount = 0;
    _simulatedDefendDiceRollCount = 0;
}

Dice::BattleConfig Simulator::Remaining() const
{
    // With 10 attackers left and a stop value of 3, 7 fight on; the result has a stop value of 0,
    // so that they aren't held back twice. After the end the count can be 0 or less, so the steps
    // check IsComplete first.
    return {_remainingAttackCount - _battleConfig.StopUntil(), _remainingDefendCount, 0};
}

int Simulator::GetThresholdCount(const Dice::RoundConfig& roundConfig)
{
    return roundConfig == Dice::RoundConfig::Default() ? MaxOddsBasedThreshold : MaxOddsBasedThreshold / 2;
}

float Simulator::Ratio() const
{
    return float(Remaining().AttackUnitCount()) / float(Remaining().DefendUnitCount());
}

bool Simulator::IsLarge() const
{
    return std::max(_remainingAttackCount, _remainingDefendCount) > _threshold;
}

void Simulator::Lose(int attackLoss, int defendLoss)
{
    _lastAttackLossCount = attackLoss;
    _lastDefendLossCount = defendLoss;
    _remainingAttackCount -= attackLoss;
    _remainingDefendCount -= defendLoss;
}

void Simulator::NextRound(RoundMethod method)
{
    if (method == RoundMethod::DiceRoll) RoundDiceRoll();
    if (method == RoundMethod::OddsBased) RoundOddsBased();
}

void Simulator::RoundDiceRoll()
{
    if (IsComplete()) return;
    const Dice::RoundConfig round = _roundConfig.WithBattle(Remaining());
    auto roll = [&](int diceCount, std::vector<int>& tally, std::vector<int>& rolls, std::vector<int>& lastRolls) {
        lastRolls.clear();
        for (int die = 0; die < diceCount; ++die) {
            int face = Rng().NextInt(0, round.DiceFaceCount());
            rolls.push_back(face);
            lastRolls.push_back(face);
            ++tally[face];
        }
        // Highest meets highest in the challenges. Only this copy is sorted; the full record keeps
        // the order thrown.
        std::ranges::sort(lastRolls, std::greater());
    };
    roll(round.AttackDiceCount(), _attackDiceRollTally, _attackDiceRolls, _lastAttackDiceRolls);
    roll(round.DefendDiceCount(), _defendDiceRollTally, _defendDiceRolls, _lastDefendDiceRolls);

    int attackLoss = 0;
    // Each challenge costs one unit. For attack 5, 3, 0 against 4, 3, with draws to the defender,
    // 5 beats 4 and 3 ties with 3: the attacker loses 1 and the defender 2 - 1 = 1. Both sides
    // need at least ChallengeCount dice.
    for (int i = 0; i < round.ChallengeCount(); ++i) {
        int attack = _lastAttackDiceRolls[i], defend = _lastDefendDiceRolls[i];
        attackLoss += attack < defend || (attack == defend && round.FavourDefenderOnDraw());
    }
    Lose(attackLoss, round.ChallengeCount() - attackLoss);
}

// Reads the attacker's loss from the odds with one random number; the defender loses the rest of
// the challenges. For chances 0.3, 0.3, 0.4 and a share of 0.5 the sums are 0.3 and 0.6, so each
// side loses 1. There are no faces to record, so the dice are only counted.
void Simulator::RoundOddsBased()
{
    if (IsComplete()) return;
    auto round = RoundCache::Get(_roundConfig.WithBattle(Remaining()));
    round->Calculate();
    int attackLoss = Walk(round->AttackLossChances(), MathUtil::Clamp01(Rng().NextDouble()));
    _simulatedAttackDiceRollCount += round->Config().AttackDiceCount();
    _simulatedDefendDiceRollCount += round->Config().DefendDiceCount();
    _lastAttackDiceRolls.clear();
    _lastDefendDiceRolls.clear();
    if (attackLoss < 0)
        Lose(0, 0); // beyond the last chance by rounding: the next round decides
    else
        Lose(attackLoss, round->Config().ChallengeCount() - attackLoss);
}

// One random number decides both the winner and the losses. With a win chance of 0.6, a share of
// 0.45 lets the attacker win, and loss chances 0.3, 0.2, 0.1 then give a loss of 1, as 0.45 lies
// between 0.3 and 0.5. A share of 0.75 lets the defender win, and the 0.15 beyond 0.6 is looked up
// in its loss chances. The battle must be for as many units as Remaining, because its losses are
// taken off the real armies.
void Simulator::Draw(const BattleInfo& battle)
{
    const Dice::BattleConfig& units = battle.BattleConfig();
    double share = MathUtil::Clamp01Exclusive(Rng().NextDouble());
    bool isAttackerWin = share <= battle.AttackWinChance();
    int attackLoss =
        isAttackerWin ? DrawLoss(battle.AttackLossChances(), share) : units.AttackUnitCount() - units.StopUntil();
    int defendLoss = isAttackerWin ? units.DefendUnitCount()
                                   : DrawLoss(battle.DefendLossChances(), share - battle.AttackWinChance());
    // A reckoning of one die a side for each unit lost: losses of 3 and 5 count as 8 dice each.
    _simulatedAttackDiceRollCount += attackLoss + defendLoss;
    _simulatedDefendDiceRollCount += attackLoss + defendLoss;
    _lastAttackDiceRolls.clear();
    _lastDefendDiceRolls.clear();
    Lose(attackLoss, defendLoss);
}

void Simulator::BlitzOddsBased()
{
    if (IsComplete()) return;
    auto battle = BattleCache::Get(_roundConfig, Remaining());
    battle->Calculate();
    if (!_balanceConfig) return Draw(*battle);
    BalancedBattleInfo balanced(*battle, *_balanceConfig);
    balanced.ApplyBalance();
    Draw(balanced);
}

// Cuts both armies to the threshold, then shrinks the weaker one to restore the ratio: with a
// threshold of 70, 200 against 100 becomes 70 against 35. The clamp keeps a unit on each side,
// where 1 against 1000 would round 0.07 to 0.
std::shared_ptr<BattleInfo> Simulator::SmallBattle() const
{
    const int attack = Remaining().AttackUnitCount(), defend = Remaining().DefendUnitCount();
    const float ratio = Ratio();
    int smallAttack = std::min(attack, _threshold), smallDefend = std::min(defend, _threshold);
    if (ratio < 1) smallAttack = MathUtil::Clamp(MathUtil::RoundToInt(ratio * float(smallDefend)), 1, smallAttack);
    if (ratio > 1) smallDefend = MathUtil::Clamp(MathUtil::RoundToInt(float(smallAttack) / ratio), 1, smallDefend);
    return BattleCache::Get(_roundConfig, {smallAttack, smallDefend, 0});
}

std::shared_ptr<BattleInfo> Simulator::StretchedBattle() const
{
    auto small = SmallBattle();
    small->Calculate();
    // The small battle only lends the spread of its losses; the win chance is estimated for the
    // real armies.
    double winChance = Estimator::EstimateWinChance(Remaining(), _roundConfig, _balanceConfig);
    if (!_balanceConfig) return small->Extrapolate(Remaining(), winChance);
    BalancedBattleInfo balanced(*small, *_balanceConfig);
    balanced.ApplyBalance();
    return balanced.Extrapolate(Remaining(), winChance);
}

// With a threshold of 70, 60 against 40 is one draw, 300 against 100 is extrapolated, and 300
// against 50, a ratio of 6, is reduced by rounds. Smart is never returned, so the switch after it
// always gets a method that does something.
Simulator::BlitzMethod Simulator::SmartMethod() const
{
    const auto [smaller, larger] = std::minmax({Remaining().AttackUnitCount(), Remaining().DefendUnitCount()});
    if (larger <= _threshold) return BlitzMethod::OddsBasedBattle;
    return float(larger) / float(smaller) > 5 ? BlitzMethod::RoundReduce : BlitzMethod::Extrapolate;
}

// For 400 against 200, a ratio of 2 and a threshold of 70 the chunk is 70 against 35. It has at
// least one unit a side and no stop value, so its blitz wipes one side out and the caller's loop
// moves on. It borrows this simulator's generator and must not outlive it.
Simulator Simulator::Chunk(float ratio) const
{
    int attack = std::min(Remaining().AttackUnitCount(), _threshold);
    int defend = std::min(Remaining().DefendUnitCount(), _threshold);
    if (ratio > 0 && ratio < 1) attack = MathUtil::Clamp(MathUtil::RoundToInt(ratio * float(attack)), 1, attack);
    if (ratio > 1) defend = MathUtil::Clamp(MathUtil::RoundToInt(float(defend) / ratio), 1, defend);
    return Simulator({attack, defend, 0}, _roundConfig, _balanceConfig, Rng());
}

void Simulator::ApplySimulation(const Simulator& simulation)
{
    _remainingAttackCount -= simulation.AttackLossCount();
    _remainingDefendCount -= simulation.DefendLossCount();
    for (int face = 0; face < _roundConfig.DiceFaceCount(); ++face) {
        _attackDiceRollTally[face] += simulation._attackDiceRollTally[face];
        _defendDiceRollTally[face] += simulation._defendDiceRollTally[face];
    }
    auto append = [](std::vector<int>& all, const std::vector<int>& more) {
        all.insert(all.end(), more.begin(), more.end());
    };
    append(_attackDiceRolls, simulation._attackDiceRolls);
    append(_defendDiceRolls, simulation._defendDiceRolls);
    _lastAttackDiceRolls = simulation._lastAttackDiceRolls;
    _lastDefendDiceRolls = simulation._lastDefendDiceRolls;
    _simulatedAttackDiceRollCount += simulation._simulatedAttackDiceRollCount;
    _simulatedDefendDiceRollCount += simulation._simulatedDefendDiceRollCount;
}

void Simulator::Blitz(BlitzMethod method)
{
    if (IsComplete()) return;
    if (method == BlitzMethod::Smart) method = SmartMethod();
    // Taken once, so that later chunks keep the ratio of the armies at the start.
    const float ratio = method == BlitzMethod::ChunkedRatio ? Ratio() : 0;
    switch (method) {
    case BlitzMethod::DiceRoll:
        while (!IsComplete()) RoundDiceRoll();
        break;
    case BlitzMethod::OddsBasedRound:
        while (!IsComplete()) RoundOddsBased();
        break;
    case BlitzMethod::RoundReduce:
        while (!IsComplete() && IsLarge()) RoundOddsBased();
        BlitzOddsBased();
        break;
    case BlitzMethod::Chunked:
    case BlitzMethod::ChunkedRatio:
        while (!IsComplete() && IsLarge()) {
            Simulator chunk = Chunk(ratio);
            chunk.BlitzOddsBased();
            ApplySimulation(chunk);
        }
        BlitzOddsBased();
        break;
    case BlitzMethod::OddsBasedBattle:
        BlitzOddsBased();
        break;
    case BlitzMethod::Extrapolate:
        Draw(*StretchedBattle());
        break;
    case BlitzMethod::Smart:
        break;
    }
}

Routine Simulator::NextRoundCoroutine(RoundMethod method)
{
    if (method == RoundMethod::OddsBased && !IsComplete()) {
        auto round = RoundCache::Get(_roundConfig.WithBattle(Remaining()));
        if (!round->IsReady()) co_await Prepare(round);
    }
    NextRound(method);
}

Routine Simulator::BlitzOddsBasedCoroutine()
{
    if (IsComplete()) co_return;
    auto battle = BattleCache::Get(_roundConfig, Remaining());
    // Only the odds are calculated elsewhere. The draw stays with the routine, as it uses the
    // generator and changes the counts.
    if (!battle->IsReady()) co_await Prepare(battle);
    BlitzOddsBased();
}

Routine Simulator::BlitzCoroutine(BlitzMethod method, TimeSpan frameTimeBudget)
{
    if (IsComplete()) co_return;
    if (method == BlitzMethod::Smart) method = SmartMethod();
    const float ratio = method == BlitzMethod::ChunkedRatio ? Ratio() : 0;
    WaitForTimeBudget budget(frameTimeBudget);
    switch (method) {
    case BlitzMethod::DiceRoll:
    case BlitzMethod::OddsBasedRound:
    case BlitzMethod::RoundReduce:
        while (!IsComplete() && (method != BlitzMethod::RoundReduce || IsLarge())) {
            // Checked before each round, so a single round may overrun the budget; with a budget
            // of 0 each round waits for a new frame.
            if (budget.IsOverBudget()) {
                co_await Wait::Frame();
                budget.Restart();
            }
            NextRound(method == BlitzMethod::OddsBasedRound ? RoundMethod::OddsBased : RoundMethod::DiceRoll);
        }
        // Only RoundReduce can get here with the battle undecided; the other two loop until it is
        // complete.
        if (!IsComplete()) co_await BlitzOddsBasedCoroutine();
        break;
    case BlitzMethod::Chunked:
    case BlitzMethod::ChunkedRatio:
        while (!IsComplete() && IsLarge()) {
            if (budget.IsOverBudget()) {
                co_await Wait::Frame();
                budget.Restart();
            }
            // The chunk lives in this routine's frame and so outlasts the wait. It is merged only
            // when its own draw is done.
            Simulator chunk = Chunk(ratio);
            co_await chunk.BlitzOddsBasedCoroutine();
            ApplySimulation(chunk);
        }
        if (!IsComplete()) co_await BlitzOddsBasedCoroutine();
        break;
    case BlitzMethod::OddsBasedBattle:
        co_await BlitzOddsBasedCoroutine();
        break;
    case BlitzMethod::Extrapolate: {
        auto small = SmallBattle();
        if (!small->IsReady()) co_await Prepare(small);
        auto winChances = Estimator::WinChanceTable(Remaining(), _roundConfig, _balanceConfig);
        if (!winChances->IsReady()) co_await Prepare(winChances);
        std::shared_ptr<BattleInfo> stretched;
        // The thread writes to a local of this routine, which stays alive because the routine
        // waits for it. A failure here isn't caught as in Prepare, but leaves the routine.
        auto stretch = [&] { stretched = StretchedBattle(); };
        if (std::max(Remaining().AttackUnitCount(), Remaining().DefendUnitCount()) > longestInFrame)
            co_await WaitForThread(stretch);
        else
            stretch();
        Draw(*stretched);
        break;
    }
    case BlitzMethod::Smart:
        break;
    }
}

} // namespace Qel::Dice
