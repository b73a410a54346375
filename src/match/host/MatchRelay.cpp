/*
 * Passes a battle's results straight on to this device's own GameControl.
 */
#include "match/host/MatchRelay.h"
#include "match/turns/GameControl.h"

void MatchRelay::AttackResults(const MatchBattle& battle)
{
    GameControl::OnAttackResults(battle);
}
