/*
 * Extends the classic opponent by one more phase, which it owns and lends out by reference.
 */
#pragma once
#include "ai/ClassicAI.h"

// Also picks its capital.
class CapitalAI : public ClassicAI {
public:
    CapitalAI(Player& player, Difficulty difficulty, Persona persona);
    AIPhase& capitalSelect() const { return *_capitalSelect; }
    AIPhase* GetPhase(GameControl::eMode mode) const override;

private:
    std::unique_ptr<AIPhase> _capitalSelect;
};
