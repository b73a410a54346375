/*
 * Rates land by its distance to a capital: the full weight beside one, a quarter at two steps,
 * else nothing. Deploying and the choice of a source look both steps ahead. For a target the
 * attack itself is the first step, so the search ends at its direct enemies.
 */
#include "ai/objectives/CapitalAttackAIObjective.h"
#include <algorithm>

float CapitalAttackAIObjective::GetCapitalNeighbourRatio(const Territory& country, bool includeDeepLink) const
{
    TerritoryList enemies = country.Enemies();
    if (std::ranges::any_of(enemies, &Territory::IsCapital)) return CapitalNeighbourValue;
    bool isDeep = includeDeepLink && std::ranges::any_of(enemies, [this](const Territory* enemy) {
                      return std::ranges::any_of(enemy->Links(), [this](const Territory* link) {
                          // The links of an enemy lead back to this side too, so the player's own
                          // capital has to be left out.
                          return link->IsCapital() && link->Player() != &_player;
                      });
                  });
    return isDeep ? CapitalNeighbourDeepValue : 0;
}

AIScore CapitalAttackAIObjective::GetDeployCountry(Territory& country) const
{
    return Score(GetCapitalNeighbourRatio(country, true));
}

AIScore CapitalAttackAIObjective::GetAttackSourceCountry(Territory& country) const
{
    return Score(country.IsCapital() ? 0 : GetCapitalNeighbourRatio(country, true));
}

AIScore CapitalAttackAIObjective::GetAttackTargetCountry(Territory& source, Territory& country) const
{
    // Attacks out of a capital earn nothing, but still count with the full weight as maximum.
    if (source.IsCapital()) return Score(0);
    if (country.IsCapital()) return Score(CapitalNeighbourValue);
    return Score(GetCapitalNeighbourRatio(country, false) > 0 ? CapitalNeighbourDeepValue : 0);
}
