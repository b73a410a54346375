/*
 * Steers attacks towards the horde, from sources with a high share of it among their enemies.
 */
#include "ai/objectives/ZombieFocusAIObjective.h"
#include <algorithm>

AIScore ZombieFocusAIObjective::GetAttackSourceCountry(Territory& country) const
{
    TerritoryList enemies = country.Enemies();
    auto zombies = std::ranges::count_if(enemies, &Territory::IsOfHorde);
    // Also avoids 0 / 0 where there are no enemies.
    return Score(zombies ? float(zombies) / float(enemies.size()) : 0);
}

AIScore ZombieFocusAIObjective::GetAttackTargetCountry(Territory&, Territory& country) const
{
    // Value and maximum are both a third of the weight, so the target counts less than the source.
    return {country.IsOfHorde() ? _weight / 3 : 0, _weight / 3};
}
