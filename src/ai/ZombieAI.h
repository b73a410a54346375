/*
 * Declares a controller with a fixed persona and access to outbreak rules.
 */
#pragma once
#include "ai/AIController.h"

// The zombie horde.
class ZombieAI : public AIController {
public:
    ZombieAI(Player& player, Difficulty difficulty);
    void ChangePersona() override;
    ZombieOutbreaks* Outbreaks() override;
};
