#pragma once
#include "ai/AIController.h"

// The opponent of most modes.
class ClassicAI : public AIController {
public:
    ClassicAI(Type type, Player& player, Difficulty difficulty, Persona persona); // none: one that suits the difficulty
    void Initialize() override;
};
