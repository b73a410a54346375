#include "screens/account/OverlaySecureAccount.h"
#include "core/device/Telemetry.h"
#include "data/TranslationData.h"
#include "engine/controls/TextField.h"
#include "screens/account/OverlayResetPassword.h"
#include "screens/account/OverlaySecureAccountComplete.h"
#include "screens/account/OverlaySecureAccountSkip.h"
#include "ui/focus/HoverManager.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

static constexpr std::string_view freezeKey = "OverlaySecureAccount";

void OverlaySecureAccount::Init()
{
    OverlayBaseAccount::Init();
    _passwordField = Get<TextField>("all/panel/contents/field");
    _confirmField = Get<TextField>("all/panel/contents/confirm");
    _form.SetUp({_passwordField.Get(), _confirmField.Get()}, [this] { OnSaveClick(); });
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnSaveClick(); });
    Get<GenericButton>("all/panel/contents/skip")->OnClick.Add(*this, [this] { OnSkipClick(); });
}

void OverlaySecureAccount::OnOpenModule()
{
    Account().SetFlow(UserFlow::SecureAccount);
    _passwordField->SetPlaceholder(TranslationData::copy().ui_accountSecure_passwordField()->copy());
    _confirmField->SetPlaceholder(TranslationData::copy().ui_accountSecure_confirmField()->copy());
    _form.Clear();
    SetError(ACCOUNT_SUCCESS);
    HoverManager& focus = *UIManager::current->hoverManager;
    focus.EnableFreeze(freezeKey, &Self());
    focus.SetFocus(_passwordField.Get());
    Telemetry::Get().SendEvent("ModuleView", "Name", "secureAccount");
}

void OverlaySecureAccount::OnCloseModule()
{
    Account().SetFlow(UserFlow::None);
    UIManager::current->hoverManager->DisableFreeze(freezeKey);
}

void OverlaySecureAccount::OnSaveClick()
{
    const std::string password = _passwordField->Value();
    const int error = OverlayResetPassword::Judge(password, _confirmField->Value());
    if (error != ACCOUNT_SUCCESS) return SetError(error);
    Account().ResetPassword(Then([this, password] {
                                Close();
                                UIManager::overlay()->Module<OverlaySecureAccountComplete>()->Open(password);
                            }),
                            password);
}

void OverlaySecureAccount::OnSkipClick()
{
    Close();
    UIManager::overlay()->Module<OverlaySecureAccountSkip>()->OpenModule();
}
