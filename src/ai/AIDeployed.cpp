#include "ai/AIDeploy.h"
#include "core/ArrayUtil.h"

bool AIDeploy::HasDeployedTo(const Territory& country) const
{
    return ArrayUtil::Contains(_lastCountries, &country);
}

int AIDeploy::CountCoveredEnemies(const Territory& country) const
{
    int count = 0;
    for (const Territory* deployed : _lastCountries)
        for (const Territory* link : deployed->Links())
            count += link->Player() != country.Player() && country.IsLinked(*link);
    return count;
}

void AIDeploy::AddLastCountry(Territory& country)
{
    if (!HasDeployedTo(country)) _lastCountries.push_back(&country);
}
