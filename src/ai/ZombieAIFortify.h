#pragma once
#include "ai/AIPhase.h"

// The horde feeds its weaker places and empties its dead ends.
class ZombieAIFortify : public AIPhase {
public:
    using AIPhase::AIPhase;
    Routine ExecuteAction() override;

private:
    Routine Move(Ref<Territory> source, Ref<Territory> target, int units);
};
