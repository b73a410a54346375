/*
 * Finds the odds of a round by comparing all throws of the attacker with all throws of the
 * defender and counting the losses. GetProbability keeps one object per round in a cache and fills
 * in its odds on request; until then the chances are all 0. GetResult turns a number into losses
 * by walking along those chances.
 */
#include "dice/older/ZorvRoundProbability.h"
#include "dice/util/HashCode.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <map>
#include <stdexcept>

namespace {
using Dice = std::vector<int>;

// Set only when an object is created, not when a cached one is returned.
std::shared_ptr<ZorvRoundProbability> last;

// The map orders rounds by all their fields, so a different modifier or draw rule is a different
// entry.
std::map<ZorvRoundProbability::Round, std::shared_ptr<ZorvRoundProbability>>& Cache()
{
    static std::map<ZorvRoundProbability::Round, std::shared_ptr<ZorvRoundProbability>> cache;
    return cache;
}

// Every throw of so many dice, each from the highest die down.
std::vector<Dice> AllThrows(int diceCount, int diceSides, int modifier)
{
    // Starts with one empty throw, so no dice still give one throw, and each die multiplies the
    // number by its sides: three dice of six sides give 216.
    std::vector<Dice> throws{{}};
    for (int die = 0; die < diceCount; ++die) {
        std::vector<Dice> more;
        for (const Dice& dice : throws) {
            for (int face = 1; face <= diceSides; ++face) {
                more.push_back(dice);
                // With a modifier of 1, both 5 and 6 end as 6 on a six-sided die. They stay
                // separate throws, as the counting needs each to weigh the same.
                more.back().push_back(std::clamp(face + modifier, 1, diceSides));
            }
        }
        throws = std::move(more);
    }
    for (Dice& dice : throws) std::ranges::sort(dice, ZorvRoundProbability::DiceRollComparer());
    return throws;
}
} // namespace

ZorvRoundProbability::ZorvRoundProbability(const Round& round) : _round(round)
{
    if (round.attackerDice < 0 || round.defenderDice < 0 || round.diceSides < 1)
        throw std::invalid_argument("There is no such round of dice");
    // One entry more than there are dice, for no loss at all. With 3 dice against 2, the
    // attacker's entry for 3 losses stays 0, since only 2 pairs are compared.
    _attackerLossChances.resize(std::size_t(round.attackerDice) + 1);
    _defenderLossChances.resize(std::size_t(round.defenderDice) + 1);
}

std::shared_ptr<ZorvRoundProbability> ZorvRoundProbability::GetProbability(const Round& round, bool autoCalculate)
{
    auto cached = Cache().find(round);
    if (cached == Cache().end()) {
        last.reset(new ZorvRoundProbability(round));
        cached = Cache().emplace(round, last).first;
    }
    // Also fills in an object that was first requested without its odds; one that is ready returns
    // at once.
    if (autoCalculate) cached->second->CalculateProbability();
    return cached->second;
}

std::shared_ptr<ZorvRoundProbability> ZorvRoundProbability::Last()
{
    return last;
}

int ZorvRoundProbability::CacheCount()
{
    return int(Cache().size());
}

// Objects that callers still hold stay alive, but the next request for the same round makes a new
// one.
void ZorvRoundProbability::ClearCache()
{
    Cache().clear();
    last.reset();
}

bool ZorvRoundProbability::IsEqual(const ZorvRoundProbability* probability, const Round& round)
{
    return probability && probability->_round == round;
}

int ZorvRoundProbability::GetHashCode() const
{
    return Qel::Dice::Utility::HashCode::Combine(0, _round.diceSides, _round.attackerDice, _round.defenderDice,
                                                 _round.favourDefenderOnDraw, _round.attackerModifier,
                                                 _round.defenderModifier);
}

int ZorvRoundProbability::ChallengeCount() const
{
    return std::min(_round.attackerDice, _round.defenderDice);
}

// The work grows with the sides to the power of all the dice: 3 against 2 six-sided dice make 216
// * 36 = 7776 pairs of throws.
void ZorvRoundProbability::CalculateProbability()
{
    if (_isReady) return;
    const auto attacks = AllThrows(_round.attackerDice, _round.diceSides, _round.attackerModifier);
    const auto defences = AllThrows(_round.defenderDice, _round.diceSides, _round.defenderModifier);
    std::vector<int> throws(std::size_t(ChallengeCount()) + 1); // by the attacker's losses
    for (const Dice& attack : attacks) {
        for (const Dice& defence : defences) {
            std::size_t losses = 0;
            // Both throws are sorted, so the highest dice meet first and the surplus dice of the
            // larger throw don't count.
            for (std::size_t i = 0; i + 1 < throws.size(); ++i)
                losses += _round.favourDefenderOnDraw ? attack[i] <= defence[i] : attack[i] < defence[i];
            ++throws[losses];
        }
    }
    for (std::size_t i = 0; i < throws.size(); ++i) {
        float chance = float(throws[i]) / float(attacks.size() * defences.size());
        // Each pair costs one side a unit, so the defender's list is the attacker's reversed: with
        // two pairs, no loss for the attacker is two for the defender.
        _attackerLossChances[i] = _defenderLossChances[throws.size() - 1 - i] = chance;
    }
    _isReady = true;
}

// Needs calculated odds. With chances of 0.37, 0.34 and 0.29, a value of 0.5 passes the first sum
// and falls below the second, 0.71, so the attacker loses one unit.
ZorvRoundProbability::Result ZorvRoundProbability::GetResult(float chanceValue) const
{
    chanceValue = Maths::Clamp(chanceValue, 0, 1);
    // The likeliest outcome is used when no sum exceeds the value, as with 1, or when rounding
    // leaves the total a little short.
    auto likeliest = std::ranges::max_element(_attackerLossChances);
    int losses = int(likeliest - _attackerLossChances.begin());
    float sum = 0;
    for (int i = 0; i <= ChallengeCount(); ++i) {
        sum += _attackerLossChances[std::size_t(i)];
        // An equal sum is passed over too, so that a value of 0 can't pick an outcome whose chance
        // is 0.
        if (chanceValue >= sum) continue;
        losses = i;
        break;
    }
    return {losses, ChallengeCount() - losses};
}
