#pragma once
#include "ai/AIPersona.h"

// Plays two turns for a person who is away, then turns continental.
class AutomatedAIPersona : public AIPersona {
public:
    AutomatedAIPersona() : AIPersona(AI::Persona::automated) {}

    std::optional<AI::Persona> EndTurn() override
    {
        if (++_rounds < 2) return {};
        originalPersona = Type();
        return AI::Persona::continental;
    }

private:
    int _rounds = 0; // finished
};
