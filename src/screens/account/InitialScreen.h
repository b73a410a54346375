#pragma once
#include "ui/screens/BaseScreen.h"

class GenericButton;

// Greets who plays for the first time, and whoever comes back on another device. One press makes an account.
class InitialScreen final : public BaseScreen {
public:
    InitialScreen() : BaseScreen(eState::initial, false) {}

    void Init() override;
    void Enter() override;
    void OnBackButtonPressed() override {}

private:
    void OnNewPlayerClick();
    void GotoHome();

    bool _isWaiting = false;   // for the new account
    bool _isAsked = false;     // for it; the answer is still to come, maybe at home
    bool _isForOthers = false; // home leads here whoever wants to meet others and has no account
    Ref<GenericButton> _newPlayerButton, _signInButton;
};
