/*
 * Keeps and searches the list of territories that units were placed on. Territories are compared
 * by address, and each enters the list at most once, so none is counted twice as a deployed place.
 */
#include "ai/AIDeploy.h"

bool AIDeploy::HasDeployedTo(const Territory& country) const
{
    return std::ranges::find(_lastCountries, &country) != _lastCountries.end();
}

int AIDeploy::CountCoveredEnemies(const Territory& country) const
{
    int count = 0;
    for (const Territory* deployed : _lastCountries)
        for (const Territory* link : deployed->Links())
            count +=
                link->Player() != country.Player() && std::ranges::find(country.Links(), link) != country.Links().end();
    return count;
}

void AIDeploy::AddLastCountry(Territory& country)
{
    if (!HasDeployedTo(country)) _lastCountries.push_back(&country);
}
