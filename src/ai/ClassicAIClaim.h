#pragma once
#include "ai/AIPhase.h"

// Claims a free territory, or places a unit on its own land once all is taken.
class ClassicAIClaim : public AIPhase {
public:
    using AIPhase::AIPhase;
    Routine ExecuteAction() override;

private:
    Territory* ChooseFree() const;
    Territory* ChooseOwn() const; // for one more unit
    void PlaceAll();              // in the fog nobody follows single units
};
