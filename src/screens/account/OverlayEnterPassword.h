#pragma once
#include "screens/account/OverlayBaseAccount.h"

class Button;

// Asks for the present password before something is changed.
class OverlayEnterPassword final : public OverlayBaseAccount {
public:
    OverlayEnterPassword() : OverlayBaseAccount(eTray::accountEnterPassword) {}
    void Init() override;

private:
    void SetProperties() override;
    void OnNextClick();
    void OnEnterPassword();
    void OnForgotClick();

    Ref<TextField> _passwordField;
    Ref<Button> _forgotButton;
};
