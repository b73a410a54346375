/*
 * Finds the outbreak rules of the horde's AI and keeps the list of players hit so far, which
 * starts again once everybody but the horde is on it.
 */
#include "match/modes/ZombieOutbreaks.h"
#include "core/values/ArrayUtil.h"
#include "match/GameManager.h"
#include <algorithm>

ZombieOutbreaks* ZombieOutbreaks::OfMatch()
{
    auto horde = std::ranges::find_if(GameManager::players, &Player::IsHorde);
    return horde == GameManager::players.end() ? nullptr : (*horde)->currentAI()->Outbreaks();
}

// AI players have no account: their seat tells them apart.
int64_t ZombieOutbreaks::NumberOf(const Player& player)
{
    // Seat 0 becomes -2 and seat 3 becomes -5, so these numbers never meet the positive ones of
    // accounts.
    constexpr int64_t ofFirstSeat = -2; // -1 is a person without an account
    return player.userId > 0 ? player.userId : ofFirstSeat - player.IdxPlayer();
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
    // The horde counts as hit, or the list could wait forever for a seat that outbreaks are not
    // aimed at.
    bool isEverybodyHit = std::ranges::all_of(GameManager::players, [this](const Player* player) {
        return player->IsHorde() || IsOutbreakAffected(*player);
    });
    if (isEverybodyHit) ClearOutbreakAffected();
}
