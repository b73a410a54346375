#pragma once
#include "ai/AIPhase.h"

// The horde claims nothing: it breaks out later.
class ZombieAIClaim : public AIPhase {
public:
    using AIPhase::AIPhase;
    Routine ExecuteAction() override;
};
