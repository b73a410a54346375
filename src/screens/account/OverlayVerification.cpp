#include "screens/account/OverlayVerification.h"
#include "data/TranslationData.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextField.h"
#include "engine/text/Literal.h"
#include "screens/account/MailedCode.h"
#include "screens/account/OverlayAccountComplete.h"
#include "screens/account/OverlayResetPassword.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/FloatingTextManager.h"
#include "ui/widgets/GenericButton.h"

void OverlayVerification::Init()
{
    OverlayBaseAccount::Init();
    _codeField = Get<TextField>("all/panel/contents/field");
    _letter = Get<GenericButton>("all/panel/contents/letter");
    _letterCode = Get<Label>("all/panel/contents/letter/code");
    _resendButton = Get<Button>("all/panel/contents/resend");
    _form.SetUp({_codeField.Get()}, [this] { OnNextClick(); });
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnNextClick(); });
    _resendButton->Clicked.Add(*this, [this] { OnResendClick(); });
    _letter->OnClick.Add(*this, [this] { _codeField->SetValue(_letterCode->Text()); });
}

void OverlayVerification::SetProperties()
{
    _resendTime = Clock::Unscaled();
    const auto& copy = TranslationData::copy();
    SetTitle(IsAbout({UserFlow::AddEmailPassword, UserFlow::AddEmail, UserFlow::UpdateEmail})
                 ? copy.ui_accountVerification_titleEmail()
                 : copy.ui_accountResetPassword_titleReset());
    _codeField->SetPlaceholder(copy.ui_accountVerification_codeField()->copy());
    ShowLetter();
}

// A server without mail keeps its letters where only whoever runs it can read them.
void OverlayVerification::ShowLetter()
{
    const std::optional<std::string>& letter = Account().Letter();
    const std::string code = letter ? MailedCode::Read(*letter) : "";
    _letter->Self().SetActive(!code.empty());
    _letterCode->SetText(code);
    SetDescription(letter && code.empty() ? TranslationData::extra().account_noMail()->copy()
                                          : TranslationData::copy().ui_accountVerification_description()->Vars(
                                                Literal(Account().InputEmail())));
}

void OverlayVerification::OnNextClick()
{
    if (!ZorvUserAccount::ValidateCode(_codeField->Value())) return SetError(ACCOUNT_INVALID_CODE);
    Account().VerifyCode(Then([this] { OnVerifyCode(); }), _codeField->Value());
}

void OverlayVerification::OnVerifyCode()
{
    if (IsAbout({UserFlow::AddEmailPassword, UserFlow::ForgotPassword}))
        UIManager::overlay()->Module<OverlayResetPassword>()->Open();
    else if (IsAbout({UserFlow::AddEmail, UserFlow::UpdateEmail}))
        UIManager::overlay()->Module<OverlayAccountComplete>()->Open();
}

void OverlayVerification::OnResendClick()
{
    const double elapsed = Clock::Unscaled() - _resendTime;
    if (elapsed > ResendCooldown) {
        _resendTime = Clock::Unscaled();
        return Account().ResendCode(Then([this] { ShowLetter(); }));
    }
    FloatingTextManager::Create(
        "Resend", TranslationData::floating().account_verification_timeLimit()->Vars(int(ResendCooldown - elapsed)),
        _resendButton->Self().Position(), Place(), {460, 40}, {0, 45});
}
