/*
 * Favours capitals for deploying and as the target of fortifying; the bool of IsCapital serves as
 * a share of 1 or 0.
 */
#pragma once
#include "ai/objectives/AIObjective.h"

// Keeps the own capital strong.
class CapitalDefenceAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    AIScore GetDeployCountry(Territory& country) const override { return Score(country.IsCapital()); }
    AIScore GetFortifySourceCountry(Territory& country) const override;
    AIScore GetFortifyTargetCountry(Territory&, Territory& country) const override
    {
        return Score(country.IsCapital());
    }
};
