#pragma once
#include "core/objects/Registered.h"

// What screens ask of the online match that the player has come back to. Without one nobody answers.
class UIHost : public Registered<UIHost> {
public:
    virtual void AskForMatchState() {} // its host sends how it stands
};
