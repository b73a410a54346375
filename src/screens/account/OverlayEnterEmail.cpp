#include "screens/account/OverlayEnterEmail.h"
#include "data/TranslationData.h"
#include "engine/controls/TextField.h"
#include "screens/account/OverlayVerification.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

void OverlayEnterEmail::Init()
{
    OverlayBaseAccount::Init();
    _emailField = Get<TextField>("all/panel/contents/field");
    _form.SetUp({_emailField.Get()}, [this] { OnNextClick(); });
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnNextClick(); });
}

void OverlayEnterEmail::SetProperties()
{
    const auto& copy = TranslationData::copy();
    const bool isFirst = IsAbout({UserFlow::AddEmailPassword, UserFlow::AddEmail});
    SetTitle(isFirst ? copy.ui_accountEnterEmail_titleAdd() : copy.ui_accountEnterEmail_titleUpdate());
    SetDescription(
        (isFirst ? copy.ui_accountEnterEmail_descriptionAdd() : copy.ui_accountEnterEmail_descriptionUpdate())->copy());
    _emailField->SetPlaceholder(copy.ui_accountEnterEmail_emailField()->copy());
}

void OverlayEnterEmail::OnNextClick()
{
    if (!ZorvUserAccount::ValidateEmail(_emailField->Value())) return SetError(ACCOUNT_EMAIL_INVALID);
    Account().EnterEmail(Then([] { UIManager::overlay()->Module<OverlayVerification>()->Open(); }),
                         _emailField->Value());
}
