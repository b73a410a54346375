/*
 * Answers the overridden questions with random numbers, so that the usual choice by score turns
 * into chance. The phases need no special case for it. Capital scoring is not overridden and stays
 * with the base class.
 */
#pragma once
#include "ai/AIPersona.h"
#include "engine/base/Random.h"

// Does anything. Only its capital is chosen.
class RandomAIPersona : public AIPersona {
public:
    RandomAIPersona() : AIPersona(AI::Persona::random) {}

    float GetClaimCountry(Territory&) override { return Any(); }
    float GetClaimUnitsCountry(Territory&) override { return Any(); }
    float GetDeployCountry(Territory&, int) override { return Any(); }
    float GetDeployUnitsAmount(int) override { return Any(); }
    // Trading and keeping get separate draws, so neither is favoured.
    float ShouldDeployTradeCards(bool) override { return Any(); }
    float GetAttackSourceCountry(Territory&) override { return Any(); }
    float GetAttackTargetCountry(Territory&, Territory&) override { return Any(); }
    // Hands over the function itself, which then draws anew for each amount it is asked about.
    AmountScore GetAttackMoveUnitsAmount(int, int, Territory&, Territory&) override { return AnyAmount; }
    float GetFortifySourceCountry(Territory&) override { return Any(); }
    float GetFortifyTargetCountry(Territory&, Territory&) override { return Any(); }
    AmountScore GetFortifyMoveUnitsAmount(Territory&, Territory&) override { return AnyAmount; }

private:
    // Scores are not remembered: asking twice about one territory gives two different answers.
    static float Any() { return Random::Range(0.0f, 1.0f); }
    static float AnyAmount(int) { return Any(); }
};
