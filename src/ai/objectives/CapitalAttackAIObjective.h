/*
 * Speaks up for deploying and attacking; for fortifying, the default scores of the base class
 * stand.
 */
#pragma once
#include "ai/objectives/AIObjective.h"

// Takes the capitals of others.
class CapitalAttackAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    // Shares of the weight: with a weight of 8 they give 8 and 2.
    static constexpr float CapitalNeighbourValue = 1, CapitalNeighbourDeepValue = 0.25f;

    AIScore GetDeployCountry(Territory& country) const override;
    AIScore GetAttackSourceCountry(Territory& country) const override;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const override;

private:
    float GetCapitalNeighbourRatio(const Territory& country, bool includeDeepLink) const; // deep: two steps away
};
