#pragma once
#include "ai/AIHelper.h"

// Also knows what an attack is good for: this turn's card, and whole continents.
class ClassicAIHelper : public AIHelper {
public:
    using AIHelper::AIHelper;
    using AIHelper::GetCardsSuperiorGoal;
    using AIHelper::GetContinentSuperiorGoal;
    float GetCardsSuperiorGoal(int unitsAttack, const Territory& start, const Territory& target) const override;
    float GetContinentSuperiorGoal(int unitsAttack, const Territory& start, const Territory& target) const override;
};
