/*
 * Ends a match by share of land, on top of the base rule, and finds the player with the most
 * territories.
 */
#include "match/RapidPercentageMode.h"
#include "match/GameManager.h"
#include <algorithm>

bool RapidPercentageMode::IsGameOver()
{
    // Reaching the limit is enough: 0.69 plays on, 0.71 ends the match.
    auto hasMost = [](const Player* player) { return player->countriesOwnPercentage() >= BASE_PERCENTAGE; };
    return BaseMode::IsGameOver() || std::ranges::any_of(GameManager::players, hasMost);
}

Player* RapidPercentageMode::GetLeaderPlayer() const
{
    Player* leader = nullptr;
    // The >= lets a later seat replace an equal one: counts 5, 8, 8 give the third player. No
    // players gives null.
    for (Player* player : GameManager::players)
        if (!leader || player->CountriesOwnCount() >= leader->CountriesOwnCount()) leader = player;
    return leader;
}
