#pragma once
#include "ai/objectives/AIObjective.h"

// Stops the leader before most of the map is his.
class RapidPercentageAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    AIScore GetAttackSourceCountry(Territory& country) const override;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const override;

private:
    float GetLeadingPlayerRatio(const Territory& country) const; // of the leader's land: how near he is to winning
};
