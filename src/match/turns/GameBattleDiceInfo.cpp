/*
 * Copies the rolls and losses out of the simulator, so a later battle there leaves this record
 * unchanged.
 */
#include "match/turns/GameBattleDiceInfo.h"
#include "dice/Simulator.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"

// The sides are stored by role; isAttackerLeft doesn't swap them, it only steers the getters.
GameBattleDiceInfo::GameBattleDiceInfo(const Qel::Dice::Simulator& simulation, Territory* attackCountry,
                                       Territory* defendCountry, Player* attackPlayer, Player* defendPlayer,
                                       bool isAttackerLeft)
    : _attacker{attackCountry, attackPlayer, simulation.LastAttackDiceRolls(), simulation.AttackLossCount()},
      _defender{defendCountry, defendPlayer, simulation.LastDefendDiceRolls(), simulation.DefendLossCount()},
      _isAttackerLeft(isAttackerLeft)
{
}
