#pragma once
#include "ai/AIPhase.h"

// Picks the territory that it has to hold from now on.
class CapitalAISelect : public AIPhase {
public:
    using AIPhase::AIPhase;
    Routine ExecuteAction() override;
};
