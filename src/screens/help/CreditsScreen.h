#pragma once
#include "ui/screens/BaseScreen.h"

// Who made the game, and what it is made of.
class CreditsScreen final : public BaseScreen {
public:
    CreditsScreen() : BaseScreen(eState::credits, true) {}

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
};
