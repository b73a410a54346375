#pragma once
#include "screens/account/OverlayBaseAccount.h"

class GenericButton;

// What shall change: the e-mail address or the password?
class OverlayUpdateDetails final : public OverlayBaseAccount {
public:
    OverlayUpdateDetails() : OverlayBaseAccount(eTray::accountUpdateDetails) {}
    void Init() override;

private:
    void SetProperties() override;
    void OnEmailClick();
    void OnPasswordClick();

    Ref<GenericButton> _emailButton, _passwordButton;
};
