#pragma once
#include "screens/account/OverlayBaseAccount.h"

// Takes a new password, twice.
class OverlayResetPassword final : public OverlayBaseAccount {
public:
    OverlayResetPassword() : OverlayBaseAccount(eTray::accountResetPassword) {}
    void Init() override;

    // What is wrong with a new password and its repetition; ACCOUNT_SUCCESS when nothing is.
    static int Judge(const std::string& password, const std::string& repeated);

private:
    void SetProperties() override;
    void OnNextClick();

    Ref<TextField> _passwordField, _confirmField;
};
