/*
 * Rates where fortifying units come from: a capital costs half the weight, land connected with one
 * earns all of it, other land 0.
 */
#include "ai/objectives/CapitalDefenceAIObjective.h"
#include "ai/AIHelper.h"

AIScore CapitalDefenceAIObjective::GetFortifySourceCountry(Territory& country) const
{
    if (country.IsCapital()) return Score(-0.5f);
    return Score(std::ranges::any_of(AIHelper::GetCountriesConnected(&country, false), &Territory::IsCapital));
}
