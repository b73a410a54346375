#include "ai/objectives/ZombieFocusAIObjective.h"
#include <algorithm>

namespace {
bool IsHordes(const Territory* country)
{
    return country->Player() && country->Player()->ai() && country->Player()->IsHorde();
}
} // namespace

AIScore ZombieFocusAIObjective::GetAttackSourceCountry(Territory& country) const
{
    TerritoryList enemies = country.Enemies();
    auto zombies = std::ranges::count_if(enemies, IsHordes);
    return Score(zombies ? float(zombies) / float(enemies.size()) : 0);
}

AIScore ZombieFocusAIObjective::GetAttackTargetCountry(Territory&, Territory& country) const
{
    return {IsHordes(&country) ? _weight / 3 : 0, _weight / 3};
}
