#pragma once
#include "ai/AIHelper.h"
#include "match/modes/ZombieOutbreaks.h"

// How the zombie horde spreads and grows.
class ZombieAIHelper : public AIHelper, public ZombieOutbreaks {
public:
    using AIHelper::AIHelper;
    std::vector<Territory*> GetInitialOutbreakTargets() override;
    bool CheckOutbreak() override;
    Territory* GetOutbreakTarget() override; // none when nobody else holds more than one territory
    int GetShouldLimitUnitAmount() override; // 0 for normal growth, or how many units each territory gets instead
    float GetCountryUnitAmount(Territory& country) override;
    float GetCountryUnitFactor(float totalUnitAmount) override;

    static bool IsZombieAttackScenario(); // where the horde grows and moves by rules of its own
};
