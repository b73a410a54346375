#include "screens/account/OverlayEnterPassword.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/settings/Config.h"
#include "data/TranslationData.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "screens/account/OverlayEnterEmail.h"
#include "screens/account/OverlayForgotPassword.h"
#include "screens/account/OverlayResetPassword.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/WebLink.h"

namespace {
bool CanGetCode()
{
    return Zorv::IsAdult() && Zorv::User().Account().HasEmail();
}
} // namespace

void OverlayEnterPassword::Init()
{
    OverlayBaseAccount::Init();
    _passwordField = Get<TextField>("all/panel/contents/field");
    _forgotButton = Get<Button>("all/panel/contents/forgot");
    _form.SetUp({_passwordField.Get()}, [this] { OnNextClick(); });
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnNextClick(); });
    _forgotButton->Clicked.Add(*this, [this] { OnForgotClick(); });
}

void OverlayEnterPassword::SetProperties()
{
    const auto& copy = TranslationData::copy();
    SetTitle(Flow() == UserFlow::UpdateEmail ? copy.ui_accountEnterEmail_titleUpdate()
             : Flow() == UserFlow::AddEmail  ? copy.ui_accountEnterEmail_titleAdd()
                                             : copy.ui_accountEnterPassword_titleUpdate());
    _passwordField->SetPlaceholder(copy.ui_accountEnterPassword_passwordField()->copy());
    _forgotButton->Self().SetActive(CanGetCode() || !Config::lostPasswordUrl().empty());
}

void OverlayEnterPassword::OnNextClick()
{
    if (!ZorvUserAccount::ValidateOldPassword(_passwordField->Value())) return SetError(ACCOUNT_OLD_PASSWORD_REQUIRED);
    Account().EnterPassword(Then([this] { OnEnterPassword(); }), _passwordField->Value());
}

void OverlayEnterPassword::OnEnterPassword()
{
    if (IsAbout({UserFlow::AddEmail, UserFlow::UpdateEmail})) UIManager::overlay()->Module<OverlayEnterEmail>()->Open();
    if (Flow() == UserFlow::UpdatePassword) UIManager::overlay()->Module<OverlayResetPassword>()->Open();
}

void OverlayEnterPassword::OnForgotClick()
{
    if (!CanGetCode()) return WebLink::OpenUrl(Config::lostPasswordUrl());
    Account().SetFlow(UserFlow::ForgotPassword);
    UIManager::overlay()->Module<OverlayForgotPassword>()->Open(Account().Email());
}
