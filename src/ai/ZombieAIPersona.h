#pragma once
#include "ai/AIPersona.h"

// The horde attacks whatever it outnumbers two to one, and never trades cards.
class ZombieAIPersona : public AIPersona {
public:
    ZombieAIPersona() : AIPersona(AI::Persona::zombie) {}

    float GetClaimCountry(Territory& country) override;
    float GetClaimUnitsCountry(Territory& country) override;
    float ShouldDeployTradeCards(bool) override { return 0; }
    float GetAttackSourceCountry(Territory& country) override;
    float GetAttackTargetCountry(Territory& source, Territory& country) override;
    AmountScore GetAttackMoveUnitsAmount(int minUnits, int maxUnits, Territory& source, Territory& target) override;
};
