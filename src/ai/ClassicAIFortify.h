#pragma once
#include "ai/AIPhase.h"

// Moves units once, to where they count for more, and ends the turn.
class ClassicAIFortify : public AIPhase {
public:
    using AIPhase::AIPhase;
    Routine ExecuteAction() override;

private:
    Territory* ChooseSource() const;
    Territory* ChooseTarget(Territory& source) const;
    int ChooseUnits(Territory& source, Territory& target) const;
};
