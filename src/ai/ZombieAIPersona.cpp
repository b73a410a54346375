/*
 * Gives the horde simple yes-or-no attack scores and random claims.
 */
#include "ai/ZombieAIPersona.h"
#include "ai/ZombieAIHelper.h"
#include "engine/base/Random.h"
#include "match/Territory.h"

float ZombieAIPersona::GetClaimCountry(Territory&)
{
    return Random::Share();
}

float ZombieAIPersona::GetClaimUnitsCountry(Territory&)
{
    return Random::Share();
}

float ZombieAIPersona::GetAttackSourceCountry(Territory& country)
{
    // The half is rounded down: 5 units take on 2 but not 3, and a single unit takes on none.
    return std::ranges::any_of(country.Enemies(), [&](const Territory* enemy) {
        return !enemy->IsBlocker() && enemy->Units() <= country.Units() / 2;
    });
}

float ZombieAIPersona::GetAttackTargetCountry(Territory& source, Territory& country)
{
    return !country.IsBlocker() && country.Units() <= source.Units() / 2;
}

AIPersona::AmountScore ZombieAIPersona::GetAttackMoveUnitsAmount(int minUnits, int maxUnits, Territory&, Territory&)
{
    int sum = minUnits + maxUnits;
    bool isFew = ZombieAIHelper::IsZombieAttackScenario();
    // Subtracting from the sum reverses the ranking: between 2 and 6, moving 2 scores 6 and moving
    // 6 scores 2.
    return [sum, isFew](int amount) { return float(isFew ? sum - amount : amount); };
}
