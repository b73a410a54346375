/*
 * Puts the possible ends of a battle in one order, from the attacker's best to the worst.
 * GetResult walks it to turn a number into an end, and GetLuck measures how far an end lies from
 * the median. Normalize gives the loss lists the sums that such a walk relies on.
 */
#include "dice/older/IZorvBattleProbability.h"
#include "core/values/ListCache.h"
#include "core/values/MathUtil.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <cmath>

IZorvBattleProbability::Result IZorvBattleProbability::GetResult(float chanceValue) const
{
    if (!IsValid()) return {};
    chanceValue = MathUtil::Clamp01Exclusive(chanceValue);
    const bool isWin = chanceValue <= AttackerWinChance();
    Result result{isWin ? 0 : AttackUnits(), isWin ? DefendUnits() : 0, 0};
    const std::vector<float>& chances = isWin ? _attackerLossChances : _defenderLossChances;
    int& losses = isWin ? result.attackerLosses : result.defenderLosses;
    const int units = isWin ? AttackUnits() : DefendUnits();
    // Defeats begin where the wins stop: with a win chance of 0.6, the number 0.8 becomes 0.2
    // within the defeats.
    if (!isWin) chanceValue -= AttackerWinChance();

    // Takes the first end whose running sum exceeds the number. With win entries 0.4 and 0.2, the
    // number 0.5 passes the first and stops at the second, a loss of 1.
    float sum = 0;
    for (int i = 0; i < units; ++i) {
        int loss = isWin ? i : units - 1 - i; // the attacker's best comes first
        float chance = chances[std::size_t(loss)];
        if (chance <= 0) continue;
        sum += chance;
        if (chanceValue >= sum) continue;
        losses = loss;
        result.resultChance = chance;
        return result;
    }
    // Rounding can leave the sum just short of the number, so a choice is still needed after the
    // loop.
    if (units > 0) result.resultChance = MathUtil::Max(chances, losses, 0, units);
    return result;
}

int IZorvBattleProbability::GetLuck(int attackerLosses, int defenderLosses) const
{
    const int attack = AttackUnits(), defend = DefendUnits();
    const bool isWin = attackerLosses >= 0 && attackerLosses < attack && defenderLosses == defend;
    const bool isDefeat = defenderLosses >= 0 && defenderLosses < defend && attackerLosses == attack;
    if (!IsValid() || (!isWin && !isDefeat)) return 0;

    // All ends of the battle, from the attacker's best to the worst.
    std::vector<float> ends = ListCache<float>::Get(attack + defend);
    // Both lists go in without their last entry, the other side's win. For 3 against 2, places 0
    // to 2 are wins and places 3 and 4 are defeats with 1 and 0 defenders lost.
    ends.insert(ends.end(), _attackerLossChances.begin(), _attackerLossChances.end() - 1);
    ends.insert(ends.end(), _defenderLossChances.rbegin() + 1, _defenderLossChances.rend());
    int place = isWin ? attackerLosses : attack + defend - 1 - defenderLosses;
    int median = 0, likeliest = 0, low = 0, high = 0;
    MathUtil::MedianSum(ends, median);
    const float highest = MathUtil::Max(ends, likeliest);
    MathUtil::AboveRange(ends, highest * 0.025f, low, high);
    // Must be read before the list goes back to the cache.
    const float chance = ends[std::size_t(place)];
    ListCache<float>::Release(ends);
    if (place == median) return 0;

    // With median 2, low 0 and high 4, place 1 gives 0.5 and place 3 gives -0.5.
    float from = float(median) + (place > median ? -0.75f : 0.25f);
    float luck = place > median ? -(float(place) - from) / (float(high) + 0.75f - from)
                                : (float(place) - from) / (float(low) - 0.25f - from);
    // 0 for the likeliest end and close to 1 for a very rare one, so rarity at most doubles the
    // luck.
    float rarity = std::pow(1 - chance / highest, 4.0f);
    float margin = std::max(std::pow(float(std::abs(attackerLosses - defenderLosses)), 0.3f) - 0.4f, 0.7f);
    float size = std::pow(float(attack + defend), 0.05f);
    return Maths::RoundToEven(luck * (1 + rarity) * margin * size * 30);
}

void IZorvBattleProbability::Normalize()
{
    // References, so the scaled values are the ones used below. 0.2 and 0.6 become 0.25 and 0.75,
    // and the attacker's other entries then add up to 0.75.
    float& defeat = _attackerLossChances.back();
    float& victory = _defenderLossChances.back();
    const float factor = 1 / (defeat + victory);
    defeat *= factor;
    victory *= factor;
    MathUtil::NormalizeSum(_attackerLossChances, 1 - defeat, 0, AttackUnits());
    MathUtil::NormalizeSum(_defenderLossChances, 1 - victory, 0, DefendUnits());
}
