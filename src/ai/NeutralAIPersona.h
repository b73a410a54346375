/*
 * Declares a persona that puts a condition in front of four base scores. Questions not overridden
 * here are answered by AIPersona as usual.
 */
#pragma once
#include "ai/AIPersona.h"

// Fights only those who attacked it.
class NeutralAIPersona : public AIPersona {
public:
    NeutralAIPersona() : AIPersona(AI::Persona::neutral) {}

    float GetDeployCountry(Territory& country, int unitsToDeploy) override;
    float GetAttackSourceCountry(Territory& country) override;
    float GetAttackTargetCountry(Territory& source, Territory& country) override;
    float GetFortifyTargetCountry(Territory& source, Territory& country) override;

private:
    bool FacesAttacker(const Territory& country) const;
};
