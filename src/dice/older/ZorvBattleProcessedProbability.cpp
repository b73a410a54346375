/*
 * Copies a battle's loss chances and bends them with curves, first how the win chance is split
 * between the sides, then how likely each number of losses is. Both steps rely on the last entry
 * of a side's list, its total defeat, being the other side's win chance. Recalculate starts again
 * from the unchanged battle, so repeated calls don't add up.
 */
#include "dice/older/ZorvBattleProcessedProbability.h"
#include "core/values/MathUtil.h"
#include "engine/base/Maths.h"
#include <algorithm>
#include <stdexcept>

namespace {
// Shares ownership of its battle, which so lives on at least until a newer one replaces it.
ZorvBattleProcessedProbability last;
}

ZorvBattleProcessedProbability::ZorvBattleProcessedProbability(
    std::shared_ptr<const ZorvBattleProbability> battleProbability, SmoothingCurves curves)
    : _battleProbability(std::move(battleProbability)), _curves(std::move(curves))
{
    if (!_battleProbability) throw std::invalid_argument("There is no battle to reshape");
    // Small armies would otherwise be blended with an empty curve.
    if (_curves.lowUnitsSmoothing.IsEmpty()) _curves.lowUnitsSmoothing = _curves.unitsKilledSmoothing;
    Recalculate();
    last = *this;
}

const ZorvBattleProcessedProbability& ZorvBattleProcessedProbability::Last()
{
    return last;
}

bool ZorvBattleProcessedProbability::IsEqual(const ZorvBattleProcessedProbability* processedProbability,
                                             const ZorvBattleProbability* probability)
{
    return processedProbability && processedProbability->_battleProbability && probability &&
           *processedProbability->_battleProbability == *probability;
}

const IZorvBattleProbability::DiceSettings& ZorvBattleProcessedProbability::Dice() const
{
    // Static, because a reference to it is returned.
    static constexpr DiceSettings usual;
    return _battleProbability ? _battleProbability->Dice() : usual;
}

void ZorvBattleProcessedProbability::Recalculate()
{
    if (!_battleProbability) return;
    auto attackerLosses = _battleProbability->AttackerLossChances();
    auto defenderLosses = _battleProbability->DefenderLossChances();
    _attackerLossChances.assign(attackerLosses.begin(), attackerLosses.end());
    _defenderLossChances.assign(defenderLosses.begin(), defenderLosses.end());
    if (!IsValid()) return;
    ApplyWinChanceSmoothing();
    ApplyUnitsKilledSmoothing();
    // The smoothing changes the sums, so this comes last.
    Normalize();
}

// If the weaker side has 0.2 and the curve is 0.5 there, it keeps 0.1 and the stronger side gets
// 0.9. In a tie the defender counts as the weaker one.
void ZorvBattleProcessedProbability::ApplyWinChanceSmoothing()
{
    if (_curves.winChanceSmoothing.IsEmpty()) return;
    const bool isAttackerWeaker = AttackerWinChance() < DefenderWinChance();
    float& weaker = isAttackerWeaker ? _defenderLossChances.back() : _attackerLossChances.back();
    float& stronger = isAttackerWeaker ? _attackerLossChances.back() : _defenderLossChances.back();
    weaker *= _curves.winChanceSmoothing.At(weaker);
    stronger = 1 - weaker;
    // A winner has lost fewer than all its units, so the entries before the last are scaled to add
    // up to its win chance.
    MathUtil::NormalizeSum(_attackerLossChances, AttackerWinChance(), 0, AttackUnits());
    MathUtil::NormalizeSum(_defenderLossChances, DefenderWinChance(), 0, DefendUnits());
}

void ZorvBattleProcessedProbability::ApplyUnitsKilledSmoothing()
{
    if (_curves.unitsKilledSmoothing.IsEmpty()) return;
    // 0 when the smaller army has one unit, 1 from ten on; four units give 3 / 9.
    const float armySize = Maths::Clamp(float(std::min(AttackUnits(), DefendUnits()) - 1) / 9, 0, 1);
    auto smooth = [&](std::vector<float>& chances, int units, bool canLose, int worseSide) {
        if (units < 2) return;
        const float strength = 0.5f + 0.5f * Maths::Clamp(float(units - 1) / 9, 0, 1);
        int likeliest = 0;
        // Total defeat is left out. If all the others are 0 the loop doesn't run, which avoids a
        // division by 0.
        const float highest = MathUtil::Max(chances, likeliest, 0, units);
        for (int i = 0; i < units && highest > 0; ++i) {
            float& chance = chances[std::size_t(i)];
            // 0 for the likeliest; a chance of 0.05 against a highest of 0.2 gives 0.75.
            const float rarity = 1 - chance / highest;
            float curved = chance * Maths::Blend(_curves.lowUnitsSmoothing.At(rarity),
                                                 _curves.unitsKilledSmoothing.At(rarity), armySize);
            // What the curve leaves out altogether stays only on the way to a defeat.
            if (curved > 0 || (canLose && (i - likeliest) * worseSide > 0))
                curved = Maths::Blend(chance, curved, strength);
            chance = curved;
        }
    };
    smooth(_attackerLossChances, AttackUnits(), DefenderWinChance() > 0, 1);
    smooth(_defenderLossChances, DefendUnits(), AttackerWinChance() > 0, -1);
}
