#include "match/modes/ZombieOutbreaks.h"
#include "core/values/ArrayUtil.h"
#include "match/GameManager.h"
#include <algorithm>

ZombieOutbreaks* ZombieOutbreaks::OfMatch()
{
    auto horde = std::ranges::find_if(GameManager::players, &Player::IsHorde);
    return horde == GameManager::players.end() ? nullptr : (*horde)->currentAI()->Outbreaks();
}

bool ZombieOutbreaks::IsOutbreakAffected(const Player& player) const
{
    return ArrayUtil::Contains(playersOutbreakAffected, &player);
}

void ZombieOutbreaks::AddOutbreakAffected(Player& player)
{
    if (!IsOutbreakAffected(player)) playersOutbreakAffected.push_back(&player);
}

void ZombieOutbreaks::RemoveOutbreakAffected(const Player& player)
{
    std::erase(playersOutbreakAffected, &player);
}

void ZombieOutbreaks::RefreshOutbreakAffected()
{
    bool isEverybodyHit = std::ranges::all_of(GameManager::players, [this](const Player* player) {
        return player->IsHorde() || IsOutbreakAffected(*player);
    });
    if (isEverybodyHit) ClearOutbreakAffected();
}
