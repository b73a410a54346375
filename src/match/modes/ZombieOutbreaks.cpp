#include "match/modes/ZombieOutbreaks.h"
#include "core/values/ArrayUtil.h"
#include "match/GameManager.h"
#include <algorithm>

ZombieOutbreaks* ZombieOutbreaks::OfMatch()
{
    auto horde = std::ranges::find_if(GameManager::players, &Player::IsHorde);
    return horde == GameManager::players.end() ? nullptr : (*horde)->currentAI()->Outbreaks();
}

void ZombieOutbreaks::AddOutbreakAffected(Player& player)
{
    if (!ArrayUtil::Contains(playersOutbreakAffected, &player)) playersOutbreakAffected.push_back(&player);
}

void ZombieOutbreaks::RefreshOutbreakAffected()
{
    bool isEverybodyHit = std::ranges::all_of(GameManager::players, [this](Player* player) {
        return player->IsHorde() || ArrayUtil::Contains(playersOutbreakAffected, player);
    });
    if (isEverybodyHit) ClearOutbreakAffected();
}
