/*
 * Ends an account flow by telling what was done. SetProperties picks title and description by the
 * flow and then resets the account.
 */
#include "screens/account/OverlayAccountComplete.h"
#include "data/TranslationData.h"
#include "ui/widgets/GenericButton.h"

void OverlayAccountComplete::Init()
{
    OverlayBaseAccount::Init();
    Get<GenericButton>("all/panel/contents/main/next")->OnClick.Add(*this, [this] { OnCloseClick(); });
}

void OverlayAccountComplete::SetProperties()
{
    const auto& copy = TranslationData::copy();
    // SetTitle takes the translation itself, SetDescription only its text, hence the different
    // arguments.
    const auto tell = [this](const DTranslation* title, const DTranslation* description) {
        SetTitle(title);
        SetDescription(description->copy());
    };
    switch (Flow()) {
    case UserFlow::AddEmailPassword:
        tell(copy.ui_accountComplete_titleAddEmailPassword(), copy.ui_accountComplete_descriptionAddEmailPassword());
        break;
    case UserFlow::AddEmail:
        tell(copy.ui_accountComplete_titleAddEmail(), copy.ui_accountComplete_descriptionAddEmail());
        break;
    case UserFlow::AddPassword:
        tell(copy.ui_accountComplete_titleAddPassword(), copy.ui_accountComplete_descriptionAddPassword());
        break;
    case UserFlow::UpdateEmail:
        tell(copy.ui_accountComplete_titleUpdateEmail(), copy.ui_accountComplete_descriptionUpdateEmail());
        break;
    case UserFlow::UpdatePassword:
        tell(copy.ui_accountComplete_titleUpdatePassword(), copy.ui_accountComplete_descriptionUpdatePassword());
        break;
    // Any flow not named above gets the texts of a password reset, so a new flow needs a case of
    // its own if it should say something else.
    default:
        tell(copy.ui_accountComplete_titlePasswordReset(), copy.ui_accountComplete_descriptionPasswordReset());
    }
    // Last, because the texts above depend on the flow.
    Account().Reset();
}
