/*
 * Remembers by address, without owning them, which territories got units, until StartNewTurn
 * empties the list.
 */
#include "ai/AIDeployed.h"
#include "core/values/ArrayUtil.h"
#include "match/board/Territory.h"

bool AIDeployed::HasDeployedTo(const Territory& country) const
{
    return ArrayUtil::Contains(_lastCountries, &country);
}

int AIDeployed::CountCoveredEnemies(const Territory& country) const
{
    int count = 0;
    for (const Territory* deployed : _lastCountries)
        for (const Territory* link : deployed->Links())
            count += link->Player() != country.Player() && country.IsLinked(*link);
    return count;
}

void AIDeployed::AddLastCountry(Territory& country)
{
    if (!HasDeployedTo(country)) _lastCountries.push_back(&country);
}
