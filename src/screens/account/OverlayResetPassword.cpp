#include "screens/account/OverlayResetPassword.h"
#include "data/TranslationData.h"
#include "engine/controls/TextField.h"
#include "screens/account/OverlayAccountComplete.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

void OverlayResetPassword::Init()
{
    OverlayBaseAccount::Init();
    _passwordField = Get<TextField>("all/panel/contents/field");
    _confirmField = Get<TextField>("all/panel/contents/confirm");
    _form.SetUp({_passwordField.Get(), _confirmField.Get()}, [this] { OnNextClick(); });
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnNextClick(); });
}

void OverlayResetPassword::SetProperties()
{
    const auto& copy = TranslationData::copy();
    const bool isFirst = IsAbout({UserFlow::AddEmailPassword, UserFlow::AddPassword});
    SetTitle(isFirst                              ? copy.ui_accountResetPassword_titleAdd()
             : Flow() == UserFlow::UpdatePassword ? copy.ui_accountResetPassword_titleUpdate()
                                                  : copy.ui_accountResetPassword_titleReset());
    SetDescription(
        (isFirst ? copy.ui_accountResetPassword_descriptionAdd() : copy.ui_accountResetPassword_descriptionUpdate())
            ->copy());
    _passwordField->SetPlaceholder(copy.ui_accountResetPassword_passwordField()->copy());
    _confirmField->SetPlaceholder(copy.ui_accountResetPassword_confirmField()->copy());
}

int OverlayResetPassword::Judge(const std::string& password, const std::string& repeated)
{
    if (password != repeated) return ACCOUNT_PASSWORD_DONT_MATCH;
    return ZorvUserAccount::ValidateStrictPassword(password) ? ACCOUNT_SUCCESS : ACCOUNT_OLD_PASSWORD_REQUIRED;
}

void OverlayResetPassword::OnNextClick()
{
    const int error = Judge(_passwordField->Value(), _confirmField->Value());
    if (error != ACCOUNT_SUCCESS) return SetError(error);
    Account().ResetPassword(Then([] { UIManager::overlay()->Module<OverlayAccountComplete>()->Open(); }),
                            _passwordField->Value());
}
