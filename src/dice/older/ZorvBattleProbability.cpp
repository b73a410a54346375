/*
 * Works out how likely each end of a battle is by chaining the chances of single rounds.
 * GetProbability keeps one shared object for each pair of armies and dice settings, and
 * CalculateProbability fills its loss lists by the chosen method, then normalizes them. Large
 * armies can avoid that work: the Estimate functions extend straight lines fitted to smaller
 * battles, and CalculateProbabilityQuickEstimate draws a rough curve. The battles, the lines and
 * the last new battle are shared by all callers until ClearCache drops them.
 */
#include "dice/older/ZorvBattleProbability.h"
#include "dice/older/SimpleLinearRegression.h"
#include "dice/older/ZorvBattleProcessedProbability.h"
#include "dice/older/ZorvRoundProbability.h"
#include "dice/util/HashCode.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <deque>
#include <map>
#include <numbers>
#include <numeric>
#include <stdexcept>
#include <tuple>

namespace {
using DiceSettings = IZorvBattleProbability::DiceSettings;
using Lines = std::map<std::pair<float, DiceSettings>, SimpleLinearRegression::Equation>;

constexpr int winChanceEstimationThreshold = 50;       // exact up to here
constexpr int winChanceEstimationOffset = 35;          // the line is fitted from the next one on
constexpr int idealAttackUnitEstimationThreshold = 50; // the same for the ideal attack

std::map<std::tuple<int, int, DiceSettings>, std::shared_ptr<ZorvBattleProbability>> cache;
std::shared_ptr<ZorvBattleProbability> last;
Lines winChanceEquationCache;        // by attackers for each defender
Lines idealAttackUnitsEquationCache; // by the wished win chance

// From a guess to the first army that is strong enough.
template <class WinChance> int SearchIdealAttackUnits(int defendUnits, float threshold, WinChance winChance)
{
    if (defendUnits < 1) return 1;
    threshold = Maths::Clamp(threshold, 0.01f, 0.99f);
    // Starts from the idea that equal armies have about even odds: a threshold of 0.5 against 10
    // defenders begins at 10.
    int units = Maths::RoundToEven(threshold * 2 * float(defendUnits));
    // Both directions stop at the first army that fails or passes the test, so they count on the
    // win chance growing with the army.
    if (winChance(units) >= threshold) {
        while (units > 2 && winChance(units - 1) > threshold) --units;
        return units;
    }
    // Ends the search even if the threshold can't be reached. The army returned is then this
    // limit, or the first one tried if that is larger, and needn't be strong enough.
    const int most = std::max(20 * defendUnits, 50);
    for (++units; units < most && winChance(units) < threshold;) ++units;
    return units;
}
} // namespace

ZorvBattleProbability::ZorvBattleProbability(int attackUnits, int defendUnits, const DiceSettings& dice)
    : _attackUnits(attackUnits), _defendUnits(defendUnits), _dice(dice)
{
    if (attackUnits < 0 || defendUnits < 0 || dice.maxAttackerDice < 1 || dice.maxDefenderDice < 1)
        throw std::invalid_argument("There is no such battle");
    // The methods below add to the entries, so the lists must start at their full length and at
    // zero.
    Clear();
}

std::shared_ptr<ZorvBattleProbability>
ZorvBattleProbability::GetProbability(int attackUnits, int defendUnits, const DiceSettings& dice, bool autoCalculate)
{
    const std::tuple key(attackUnits, defendUnits, dice);
    auto cached = cache.find(key);
    const bool isNew = cached == cache.end();
    if (isNew) {
        std::shared_ptr<ZorvBattleProbability> battle(new ZorvBattleProbability(attackUnits, defendUnits, dice));
        cached = cache.emplace(key, std::move(battle)).first;
    }
    // This can insert smaller battles into the same map while cached is in use. Inserting into a
    // std::map leaves its iterators valid; a container without that promise would need a new
    // lookup here.
    if (autoCalculate) cached->second->CalculateProbability();
    if (isNew) last = cached->second; // not one of the smaller ones that it needed
    return cached->second;
}

std::shared_ptr<ZorvBattleProbability> ZorvBattleProbability::Last()
{
    return last;
}

int ZorvBattleProbability::CacheCount()
{
    return int(cache.size() + winChanceEquationCache.size() + idealAttackUnitsEquationCache.size());
}

void ZorvBattleProbability::ClearCache()
{
    // Battles that callers still hold live on through their shared_ptr, but the next request for
    // the same armies makes a new object.
    cache.clear();
    winChanceEquationCache.clear();
    idealAttackUnitsEquationCache.clear();
    last.reset();
}

bool ZorvBattleProbability::IsEqual(const ZorvBattleProbability* probability, int attackUnits, int defendUnits,
                                    const DiceSettings& dice)
{
    // A null pointer equals nothing.
    return probability && probability->_attackUnits == attackUnits && probability->_defendUnits == defendUnits &&
           probability->_dice == dice;
}

int ZorvBattleProbability::GetHashCode() const
{
    // Combines the same values that IsEqual compares, so equal battles get equal hashes. A new
    // dice setting has to be added here too.
    return Qel::Dice::Utility::HashCode::Combine(0, _attackUnits, _defendUnits, DiceSides(), MaxAttackerDice(),
                                                 MaxDefenderDice(), FavourDefenderOnDraw(), AttackerDiceModifier(),
                                                 DefenderDiceModifier());
}

void ZorvBattleProbability::CalculateProbability(CalculationMethod calculationMethod)
{
    // The first calculation stays: a later call with another method changes neither the chances
    // nor _calculationMethod.
    if (_isReady) return;
    _calculationMethod = calculationMethod;
    switch (calculationMethod) {
    case CalculationMethod::DepthFirstTreeTraversal:
    // Both depth-first methods run the same code.
    case CalculationMethod::SmartDepthFirstTreeTraversal:
        CalculateProbabilityDepthFirst({1, _attackUnits, _defendUnits});
        break;
    case CalculationMethod::ProcessQueue:
    case CalculationMethod::ProcessStack:
        CalculateProbabilityProcess(calculationMethod == CalculationMethod::ProcessQueue);
        break;
    default:
        CalculateProbabilityCacheTree();
    }
    // Must follow each method, because ProcessQueue and ProcessStack drop unlikely ways and leave
    // sums below 1.
    Normalize();
    _isReady = true;
}

void ZorvBattleProbability::Clear()
{
    // One entry more than there are units, for losses from none to all.
    _attackerLossChances.assign(std::size_t(_attackUnits) + 1, 0);
    _defenderLossChances.assign(std::size_t(_defendUnits) + 1, 0);
}

void ZorvBattleProbability::Count(const RoundInfo& end)
{
    // Each end counts in both lists. If 3 attackers beat 2 defenders and 2 remain, the chance goes
    // to attacker entry 1 and to defender entry 2, the last one, which is the attacker's win
    // chance.
    _attackerLossChances[std::size_t(_attackUnits - end.remainingAttackUnits)] += end.chance;
    _defenderLossChances[std::size_t(_defendUnits - end.remainingDefendUnits)] += end.chance;
}

// Lists the ways one round can go, each weighted by the chance of getting there. The losses of
// both sides add up to the round's challenges: with 2 of them, 5 against 4 leads to 5 against 2, 4
// against 3 and 3 against 4.
std::vector<ZorvBattleProbability::RoundInfo> ZorvBattleProbability::Outcomes(const RoundInfo& before) const
{
    auto round = ZorvRoundProbability::GetProbability({std::min(before.remainingAttackUnits, _dice.maxAttackerDice),
                                                       std::min(before.remainingDefendUnits, _dice.maxDefenderDice),
                                                       _dice.diceSides, _dice.favourDefenderOnDraw,
                                                       _dice.attackerDiceModifier, _dice.defenderDiceModifier});
    std::vector<RoundInfo> outcomes;
    for (int losses = 0; losses <= round->ChallengeCount(); ++losses) {
        outcomes.push_back({before.chance * round->AttackerLossChances()[std::size_t(losses)],
                            before.remainingAttackUnits - losses,
                            before.remainingDefendUnits - (round->ChallengeCount() - losses)});
    }
    return outcomes;
}

// Plays only the first round itself and takes the rest from cached smaller battles, which do the
// same in turn. Armies that are reached in several ways are therefore calculated once.
void ZorvBattleProbability::CalculateProbabilityCacheTree()
{
    for (const RoundInfo& after : Outcomes({1, _attackUnits, _defendUnits})) {
        if (after.chance <= 0) continue;
        if (after.IsComplete()) {
            Count(after);
            continue;
        }
        // Not calculated by GetProbability, so that the next line can choose the method.
        auto rest = GetProbability(after.remainingAttackUnits, after.remainingDefendUnits, _dice, false);
        rest->CalculateProbability(CalculationMethod::CacheTreeChild);
        // The lists are aligned at their ends, since units lost in this round shift the losses of
        // the rest. With 5 attackers of whom 4 remain, entry 0 of the rest goes to entry 1 here,
        // and the last entries, the other side's win, meet.
        auto attackerLosses = _attackerLossChances.end() - std::ssize(rest->_attackerLossChances);
        for (float chance : rest->_attackerLossChances) *attackerLosses++ += after.chance * chance;
        auto defenderLosses = _defenderLossChances.end() - std::ssize(rest->_defenderLossChances);
        for (float chance : rest->_defenderLossChances) *defenderLosses++ += after.chance * chance;
    }
}

// Follows every sequence of rounds separately, without reusing armies it has met before, so the
// work grows very quickly with their size.
void ZorvBattleProbability::CalculateProbabilityDepthFirst(const RoundInfo& from)
{
    if (from.IsComplete()) return Count(from);
    for (const RoundInfo& after : Outcomes(from)) CalculateProbabilityDepthFirst(after);
}

void ZorvBattleProbability::CalculateProbabilityProcess(bool isQueue)
{
    // Ways at or below this chance are dropped. The limit is 0.0005 for a smaller army of up to 4
    // units, 0.00032 for 5 and 0.00001 for 10. An army of 0 gives infinity before std::min brings
    // it down to 0.0005.
    const float leftOut = std::min(std::pow(float(std::min(_attackUnits, _defendUnits)), -5.0f), 0.0005f);
    std::deque<RoundInfo> open{{1, _attackUnits, _defendUnits}};
    while (!open.empty()) {
        // Copied, as the pop destroys the element. The front goes through the battle round by
        // round, the back follows one way to its end first; what is dropped doesn't depend on that
        // order.
        const RoundInfo next = isQueue ? open.front() : open.back();
        isQueue ? open.pop_front() : open.pop_back();
        if (next.chance <= leftOut) continue;
        if (next.IsComplete())
            Count(next);
        else
            for (const RoundInfo& after : Outcomes(next)) open.push_back(after);
    }
    // Normalize divides by this sum, so it must not stay 0.
    if (AttackerWinChance() + DefenderWinChance() > 0) return;
    Clear(); // large armies: every way was left out
    CalculateProbabilityCacheTree();
}

// Uses only the sizes of the armies, not the dice. It also marks the battle as ready, so a later
// CalculateProbability keeps the estimate.
void ZorvBattleProbability::CalculateProbabilityQuickEstimate()
{
    if (_isReady) return;
    const float reach = Maths::Clamp(float(std::min(_attackUnits, _defendUnits)) / 2, 5, 25);
    const int width = Maths::RoundToEven(reach);
    // Lays half a sine wave over the losses, with its peak where a side loses as many units as the
    // other side has. For 30 against 10 the width is 5, so the attacker's losses spread between 5
    // and 15 around 10.
    const auto estimate = [width](std::vector<float>& chances, int otherUnits) {
        for (int i = 0; float& chance : chances) {
            const float place = float(i++ - (otherUnits - width)) / float(2 * width);
            chance = place > 0 && place < 1 ? std::sin(std::numbers::pi_v<float> * place) : 0;
        }
        // The wave can miss the list altogether. The 10 defenders in that example would need
        // entries between 25 and 35, so their last entry becomes 1 and the attacker's win is
        // certain.
        if (std::accumulate(chances.begin(), chances.end(), 0.0f) <= 0) chances.back() = 1;
    };
    estimate(_attackerLossChances, _defendUnits);
    estimate(_defenderLossChances, _attackUnits);
    Normalize();
    _isReady = true;
}

float ZorvBattleProbability::CalculateAttackerWinChance(int attackUnits, int defendUnits, const DiceSettings& dice)
{
    return GetProbability(attackUnits, defendUnits, dice)->AttackerWinChance();
}

float ZorvBattleProbability::EstimateAttackerWinChance(int attackUnits, int defendUnits, const DiceSettings& dice)
{
    if (std::max(attackUnits, defendUnits) <= winChanceEstimationThreshold)
        return CalculateAttackerWinChance(attackUnits, defendUnits, dice);
    // Battles with the same ratio and dice share a line: 100 against 50 and 200 against 100 both
    // use ratio 2.
    const float ratio = float(attackUnits) / float(defendUnits);
    auto line = winChanceEquationCache.find({ratio, dice});
    if (line == winChanceEquationCache.end()) {
        std::array<float, winChanceEstimationThreshold - winChanceEstimationOffset> units, chances;
        // Fits 15 exact battles whose larger army has 36 to 50 units. For ratio 2 the first is 36
        // against 18, for ratio 0.5 it is 18 against 36.
        for (std::size_t i = 0; i < units.size(); ++i) {
            const int larger = winChanceEstimationOffset + 1 + int(i);
            const float share = ratio >= 1 ? float(larger) / ratio : ratio * float(larger);
            // Very uneven armies would round to 0: at ratio 100, 36 attackers would meet 0.36
            // defenders, so 1 is used.
            const int smaller = std::max(1, Maths::RoundToEven(share));
            units[i] = float(larger);
            chances[i] = ratio >= 1 ? CalculateAttackerWinChance(larger, smaller, dice)
                                    : CalculateAttackerWinChance(smaller, larger, dice);
        }
        line =
            winChanceEquationCache.emplace(std::pair(ratio, dice), SimpleLinearRegression::GetEquation(units, chances))
                .first;
    }
    // The larger army is the x of the line, as in the fit. A line goes on past 0 and 1, which a
    // chance can't, hence the clamp.
    return Maths::Clamp(line->second.EvaluateY(float(ratio >= 1 ? attackUnits : defendUnits)), 0, 1);
}

int ZorvBattleProbability::CalculateIdealAttackUnits(int defendUnits, float attackSuccessThreshold,
                                                     const DiceSettings& dice)
{
    return SearchIdealAttackUnits(defendUnits, attackSuccessThreshold,
                                  [&](int units) { return CalculateAttackerWinChance(units, defendUnits, dice); });
}

int ZorvBattleProbability::CalculateIdealAttackUnits(int defendUnits, float attackSuccessThreshold,
                                                     const DiceSettings& dice, const SmoothingCurves& curves)
{
    // Judges each army by the win chance after the curves have reshaped it. The exact battle comes
    // from the cache, while the reshaped one is built again for each army tried.
    return SearchIdealAttackUnits(defendUnits, attackSuccessThreshold, [&](int units) {
        return ZorvBattleProcessedProbability(GetProbability(units, defendUnits, dice), curves).AttackerWinChance();
    });
}

int ZorvBattleProbability::EstimateIdealAttackUnits(int defendUnits, float attackSuccessThreshold,
                                                    const DiceSettings& dice)
{
    if (defendUnits <= idealAttackUnitEstimationThreshold)
        return CalculateIdealAttackUnits(defendUnits, attackSuccessThreshold, dice);
    // Found by the threshold as given, before the search clamps it, so 0.995 and 1 get separate
    // but equal lines.
    auto line = idealAttackUnitsEquationCache.find({attackSuccessThreshold, dice});
    if (line == idealAttackUnitsEquationCache.end()) {
        std::array<int, idealAttackUnitEstimationThreshold> defenders, attackers;
        // The first call for a threshold and dice runs a search for each of 1 to 50 defenders;
        // later calls only evaluate the line.
        for (std::size_t i = 0; i < defenders.size(); ++i) {
            defenders[i] = int(i) + 1;
            attackers[i] = CalculateIdealAttackUnits(defenders[i], attackSuccessThreshold, dice);
        }
        line = idealAttackUnitsEquationCache
                   .emplace(std::pair(attackSuccessThreshold, dice),
                            SimpleLinearRegression::GetEquation(defenders, attackers))
                   .first;
    }
    return Maths::RoundToEven(line->second.EvaluateY(float(defendUnits)));
}
