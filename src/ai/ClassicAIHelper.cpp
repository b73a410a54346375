/*
 * Rates an attack by what it brings beyond the fight itself, mixing the odds of winning with the
 * gain. Both goals build a weighted score and pass it through a cut-off.
 */
#include "ai/ClassicAIHelper.h"
#include "ai/AIPersona.h"
#include "engine/base/Maths.h"
#include "match/GameManager.h"
#include "match/board/Region.h"
#include "match/turns/GameControl.h"
#include "match/turns/GameControlCards.h"

float ClassicAIHelper::GetCardsSuperiorGoal(int unitsAttack, const Territory& start, const Territory& target) const
{
    if (!GetDesperateMode()) return 0; // the card of this turn is won
    int cardTroops = 0, bonusTroops = 0;
    GameManager::game()->cards().CalculateCardTroops(cardTroops, bonusTroops, _player, _player.cards);
    float weight = bonusTroops > 0 ? 3 : _player.cards.size() >= 2 ? 4 : 1;
    return CutOff(ScoreItems({{1, weight}, {GetBattleSuccess(&start, &target, unitsAttack), 10}}), 0.1f);
}

float ClassicAIHelper::GetContinentSuperiorGoal(int unitsAttack, const Territory& start, const Territory& target) const
{
    const Region& continent = *target.Region();
    // Share of the region held after a win: 3 of 6 now gives 4/6.
    float after = float(continent.GetTerritoryOwnedCount(&_player) + 1) / float(continent.UnblockedTerritoryCount());
    float success = GetBattleSuccess(&start, &target, unitsAttack);
    int ideal = GetIdealAttackUnits(&target, &start, Persona().Stats().attackSuccessThreshold / 100);
    // Every unit above the ideal costs a fifth: 7 units where 4 would do give 0.6, so the last
    // item below counts 0.4.
    float surplus = Maths::Clamp(float(unitsAttack - ideal) / 5, 0, 1);
    return CutOff(ScoreItems({{after, 4}, {success, 2}, {1 - surplus, 2}}), 0.55f);
}
