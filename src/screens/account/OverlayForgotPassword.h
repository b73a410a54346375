#pragma once
#include "screens/account/OverlayBaseAccount.h"

class Button;

// Asks for the address of an account whose password is lost, to send a code there.
class OverlayForgotPassword final : public OverlayBaseAccount {
public:
    OverlayForgotPassword() : OverlayBaseAccount(eTray::accountForgotPassword) {}
    void Open(const std::string& forcedEmail = ""); // who is signed in can't name another one
    void Init() override;

private:
    void SetProperties() override;
    void OnNextClick();
    void OnEmailClick();

    std::string _forcedEmail;
    Ref<TextField> _emailField;
    Ref<Button> _emailButton;
};
