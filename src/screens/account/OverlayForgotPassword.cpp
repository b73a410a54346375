#include "screens/account/OverlayForgotPassword.h"
#include "core/settings/Config.h"
#include "data/TranslationData.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "screens/account/OverlayVerification.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"
#include "ui/widgets/WebLink.h"

void OverlayForgotPassword::Init()
{
    OverlayBaseAccount::Init();
    _emailField = Get<TextField>("all/panel/contents/field");
    _emailButton = Get<Button>("all/panel/contents/noEmail");
    _form.SetUp({_emailField.Get()}, [this] { OnNextClick(); });
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnNextClick(); });
    _emailButton->Clicked.Add(*this, [this] { OnEmailClick(); });
}

void OverlayForgotPassword::Open(const std::string& forcedEmail)
{
    _forcedEmail = forcedEmail;
    OverlayBaseAccount::Open();
}

void OverlayForgotPassword::SetProperties()
{
    _emailField->SetPlaceholder(TranslationData::copy().ui_accountForgotPassword_emailField()->copy());
    _emailField->SetValue(_forcedEmail);
    _emailField->SetReadOnly(!_forcedEmail.empty());
    _emailButton->Self().SetActive(_forcedEmail.empty() && !Config::lostPasswordUrl().empty());
}

void OverlayForgotPassword::OnNextClick()
{
    if (!ZorvUserAccount::ValidateEmail(_emailField->Value())) return SetError(ACCOUNT_EMAIL_INVALID);
    Account().ForgotPassword(Then([] { UIManager::overlay()->Module<OverlayVerification>()->Open(); }),
                             _emailField->Value());
}

void OverlayForgotPassword::OnEmailClick()
{
    OnCloseClick();
    WebLink::OpenUrl(Config::lostPasswordUrl());
}
