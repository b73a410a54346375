#pragma once
#include "ui/screens/BaseScreen.h"

// The server needs a newer version of the game. Nothing leads on from here but the way to that version.
class UpdateRequiredScreen final : public BaseScreen {
public:
    UpdateRequiredScreen() : BaseScreen(eState::updateRequired, false) {}

    void Init() override;
    void Enter() override;
    void OnBackKeyPressed() override { QuitApp(); }

private:
    static void OnOkButtonPressed();
    EventToken _pressed;
};
