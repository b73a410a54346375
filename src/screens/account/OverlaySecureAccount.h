#pragma once
#include "screens/account/OverlayBaseAccount.h"

// Who logs out without a way back is asked for a password first.
class OverlaySecureAccount final : public OverlayBaseAccount {
public:
    OverlaySecureAccount() : OverlayBaseAccount(eTray::none) {}

    int BackKeyOrder() const override { return 60; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    void OnCloseClick() override { Close(); }
    void OnSaveClick();
    void OnSkipClick();

    Ref<TextField> _passwordField, _confirmField;
};
