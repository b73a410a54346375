/*
 * Has a say in attacks alone; deploying and fortifying keep the base's default scores.
 */
#pragma once
#include "ai/objectives/AIObjective.h"

// Fights the horde first.
class ZombieFocusAIObjective : public AIObjective {
public:
    using AIObjective::AIObjective;
    AIScore GetAttackSourceCountry(Territory& country) const override;
    AIScore GetAttackTargetCountry(Territory& source, Territory& country) const override;
};
