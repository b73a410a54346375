#pragma once
#include "screens/account/OverlayBaseAccount.h"

class Button;
class GenericButton;

// Asks for the code that was sent to an address. Where the letter lies on this machine, one press fills it in.
class OverlayVerification final : public OverlayBaseAccount {
public:
    static constexpr double ResendCooldown = 30; // seconds

    OverlayVerification() : OverlayBaseAccount(eTray::accountVerification) {}
    void Init() override;

private:
    void SetProperties() override;
    void ShowLetter();
    void OnNextClick();
    void OnVerifyCode();
    void OnResendClick();

    double _resendTime = 0; // of the last request for a code
    Ref<TextField> _codeField;
    Ref<GenericButton> _letter;
    Ref<Label> _letterCode;
    Ref<Button> _resendButton;
};
