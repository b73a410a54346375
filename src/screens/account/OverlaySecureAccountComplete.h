#pragma once
#include "screens/account/OverlayBaseAccount.h"

class GenericButton;

// Shows once more what one signs in with, before the player is logged out.
class OverlaySecureAccountComplete final : public OverlayBaseAccount {
public:
    OverlaySecureAccountComplete() : OverlayBaseAccount(eTray::none) {}
    void Open(const std::string& password);

    int BackKeyOrder() const override { return 70; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    void OnCloseClick() override { Close(); }
    void ShowPassword(bool isShown); // or as many stars

    std::string _password;
    Ref<Label> _usernameLabel, _passwordLabel;
    Ref<GenericButton> _showPasswordButton, _hidePasswordButton, _logoutButton;
};
