#pragma once
#include "screens/account/OverlayBaseAccount.h"

// Asks for an e-mail address, to which a code is sent then.
class OverlayEnterEmail final : public OverlayBaseAccount {
public:
    OverlayEnterEmail() : OverlayBaseAccount(eTray::accountEnterEmail) {}
    void Init() override;

private:
    void SetProperties() override;
    void OnNextClick();

    Ref<TextField> _emailField;
};
