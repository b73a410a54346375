/*
 * Declares five characters that override just the decisions they take in their own way and leave
 * the others to AIPersona. EndTurn is how a character gives way to another: the automated one and
 * the stacker store their type in the memory and return the persona to become, while an empty
 * result keeps the present one. Apart from the round counter of the automated one they add no
 * state, so their scores come from the board, the player and chance.
 */
#pragma once
#include "ai/AIPersona.h"
#include "engine/base/Random.h"

// Plays two turns for a person who is away, then turns continental.
class AutomatedAIPersona : public AIPersona {
public:
    AutomatedAIPersona() : AIPersona(AI::Persona::automated) {}

    std::optional<AI::Persona> EndTurn() override
    {
        // Counts first, so the first finished turn gives 1 and changes nothing, and the second
        // gives 2 and leads to the change.
        if (++_rounds < 2) return {};
        SetMemory(originalPersona, Type());
        return AI::Persona::continental;
    }

private:
    int _rounds = 0; // finished
};

// Fights only those who attacked it.
class NeutralAIPersona : public AIPersona {
public:
    NeutralAIPersona() : AIPersona(AI::Persona::neutral) {}

    float GetDeployCountry(Territory& country, int unitsToDeploy) override;
    float GetAttackSourceCountry(Territory& country) override;
    float GetAttackTargetCountry(Territory& source, Territory& country) override;
    // The choice of the source is not restricted: units may leave any country, but arrive only
    // where an attacker is near.
    float GetFortifyTargetCountry(Territory& source, Territory& country) override;

private:
    bool FacesAttacker(const Territory& country) const;
};

// Does anything. Only its capital is chosen.
class RandomAIPersona : public AIPersona {
public:
    RandomAIPersona() : AIPersona(AI::Persona::random) {}

    float GetClaimCountry(Territory&) override { return Any(); }
    float GetClaimUnitsCountry(Territory&) override { return Any(); }
    float GetDeployCountry(Territory&, int) override { return Any(); }
    float GetDeployUnitsAmount(int) override { return Any(); }
    float ShouldDeployTradeCards(bool) override { return Any(); }
    float GetAttackSourceCountry(Territory&) override { return Any(); }
    float GetAttackTargetCountry(Territory&, Territory&) override { return Any(); }
    // Passes the function itself, so each amount draws its own number, and asking twice about the
    // same amount can give two answers.
    AmountScore GetAttackMoveUnitsAmount(int, int, Territory&, Territory&) override { return AnyAmount; }
    float GetFortifySourceCountry(Territory&) override { return Any(); }
    float GetFortifyTargetCountry(Territory&, Territory&) override { return Any(); }
    AmountScore GetFortifyMoveUnitsAmount(Territory&, Territory&) override { return AnyAmount; }

private:
    // One draw for every candidate makes all of them equally likely to come out on top, whatever
    // the board looks like.
    static float Any() { return Random::Range(0.0f, 1.0f); }
    static float AnyAmount(int) { return Any(); }
};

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
    // Shared by deploying and fortifying so that both favour the same places. The other two
    // factors weigh 1 each, so powerWeight says how far the size of the stack outweighs the
    // danger: 3 when deploying, 1.8 when fortifying.
    void AddPlace(AIScore& score, const Territory& country, float powerWeight) const;
};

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
