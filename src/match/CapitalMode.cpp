#include "match/CapitalMode.h"
#include "match/GameManager.h"

bool CapitalMode::IsGameOver()
{
    if (BaseMode::IsGameOver()) return true;
    int capitals;
    GetLeaderPlayer(capitals);
    return IsDealt() && GameManager::currentRound >= FirstRound && capitals >= GameManager::PlayerCount();
}

Player* CapitalMode::GetLeaderPlayer(int& capitalCount) const
{
    Player* leader = nullptr;
    capitalCount = 0;
    for (Player* player : GameManager::players) {
        int count = player->CapitalCount();
        if (count <= capitalCount) continue;
        capitalCount = count;
        leader = player;
    }
    return leader;
}
