#pragma once
#include "screens/account/AccountForm.h"
#include "screens/account/LoginServices.h"
#include "ui/screens/BaseScreen.h"

class Button;
class GenericButton;

// Signs in to an account that exists already, by name or e-mail address and password, or with another service.
class LoginScreen final : public BaseScreen {
public:
    LoginScreen() : BaseScreen(eState::login, false) {}

    void HandleError(int errorCode) override;
    void Init() override;
    void Enter() override;
    void OnBackKeyPressed() override;
    void Step() override;
    void GotoHome();

private:
    void OnSignInClick();
    void OnUserConfirmed(int error);
    void OnForgotClick();

    LoginServices _services{*this};
    AccountForm _form;
    Ref<TextField> _emailField, _passwordField;
    Ref<Button> _forgotButton;
    Ref<GenericButton> _signInButton;
};
