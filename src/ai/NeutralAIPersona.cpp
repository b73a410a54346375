/*
 * Limits the ordinary persona scores to places that concern a past attacker; elsewhere they become
 * 0. Deployment, attack sources and fortify targets look at the owners of neighbouring enemy
 * territories.
 */
#include "ai/NeutralAIPersona.h"
#include "match/Player.h"
#include "match/Territory.h"
#include <algorithm>

bool NeutralAIPersona::FacesAttacker(const Territory& country) const
{
    return player().WasAttackedByAll() || std::ranges::any_of(country.Enemies(), [this](const Territory* enemy) {
               return player().WasAttackedBy(enemy->Player());
           });
}

float NeutralAIPersona::GetDeployCountry(Territory& country, int unitsToDeploy)
{
    return FacesAttacker(country) ? AIPersona::GetDeployCountry(country, unitsToDeploy) : 0;
}

float NeutralAIPersona::GetAttackSourceCountry(Territory& country)
{
    return FacesAttacker(country) ? AIPersona::GetAttackSourceCountry(country) : 0;
}

float NeutralAIPersona::GetAttackTargetCountry(Territory& source, Territory& country)
{
    // Here the territory is the enemy's own, so its owner is checked directly, not its neighbours.
    // WasAttackedByAll makes everyone count as an attacker.
    bool isAttacker = player().WasAttackedByAll() || player().WasAttackedBy(country.Player());
    return isAttacker ? AIPersona::GetAttackTargetCountry(source, country) : 0;
}

float NeutralAIPersona::GetFortifyTargetCountry(Territory& source, Territory& country)
{
    return FacesAttacker(country) ? AIPersona::GetFortifyTargetCountry(source, country) : 0;
}
