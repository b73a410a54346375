#include "match/AI.h"
#include "core/ArrayUtil.h"
#include "match/GameManager.h"
#include <algorithm>

namespace {
AI::Maker& TheMaker()
{
    static AI::Maker maker;
    return maker;
}
} // namespace

void AI::SetMaker(Maker maker)
{
    TheMaker() = std::move(maker);
}

std::unique_ptr<AI> AI::CreateAI(Type type, Player& player, Difficulty difficulty, Persona persona)
{
    if (TheMaker()) return TheMaker()(type, player, difficulty, persona);
    return std::make_unique<AI>(type, player, difficulty, persona);
}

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
