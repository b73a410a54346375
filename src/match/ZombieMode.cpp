/*
 * Picks the winner in three stages: the base rule, then the horde, then the Country filter.
 */
#include "match/ZombieMode.h"
#include "match/GameManager.h"
#include "match/ZombieGameControl.h"
#include <algorithm>

Player* ZombieMode::GetWinnerPlayer()
{
    if (Player* winner = BaseMode::GetWinnerPlayer()) return winner;
    const auto* game = GameManager::GetGame<ZombieGameControl>();
    // Bots count as lost, so a single undefeated human keeps the horde from winning.
    bool isLost = std::ranges::all_of(GameManager::players,
                                      [](Player* player) { return player->isAi() || player->isDefeated(); });
    return game && isLost ? game->zombiePlayer() : BaseMode::GetWinnerPlayer(Filter::Country);
}
