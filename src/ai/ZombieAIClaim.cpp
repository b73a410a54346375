/*
 * Passes the turn straight on to the next player.
 */
#include "ai/ZombieAIClaim.h"
#include "match/GameManager.h"

Routine ZombieAIClaim::ExecuteAction()
{
    GameControl* game = GameManager::game();
    game->SetPlayer(game->nextPlayer(), true);
    co_return;
}
