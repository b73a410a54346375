#pragma once
#include "ai/AIPersona.h"

// Piles all its units up in one place, and turns aggressive once it outnumbers everybody else together.
class StackerAIPersona : public AIPersona {
public:
    StackerAIPersona() : AIPersona(AI::Persona::stacker) {}
    std::optional<AI::Persona> EndTurn() override;

    float GetDeployCountry(Territory& country, int unitsToDeploy) override;
    float GetDeployUnitsAmount(int units) override;
    float GetAttackSourceCountry(Territory& country) override;
    AmountScore GetAttackMoveUnitsAmount(int minUnits, int maxUnits, Territory& source, Territory& target) override;
    float GetFortifySourceCountry(Territory& country) override;
    float GetFortifyTargetCountry(Territory& source, Territory& country) override;
    AmountScore GetFortifyMoveUnitsAmount(Territory& source, Territory& target) override;

private:
    void AddPlace(AIScore& score, const Territory& country, float powerWeight) const;
};
