#include "screens/account/OverlayUpdateDetails.h"
#include "data/TranslationData.h"
#include "screens/account/OverlayEnterEmail.h"
#include "screens/account/OverlayEnterPassword.h"
#include "screens/account/OverlayResetPassword.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/GenericButton.h"

void OverlayUpdateDetails::Init()
{
    OverlayBaseAccount::Init();
    _emailButton = Get<GenericButton>("all/panel/contents/email");
    _passwordButton = Get<GenericButton>("all/panel/contents/password");
    _emailButton->OnClick.Add(*this, [this] { OnEmailClick(); });
    _passwordButton->OnClick.Add(*this, [this] { OnPasswordClick(); });
}

void OverlayUpdateDetails::SetProperties()
{
    const auto& copy = TranslationData::copy();
    _emailButton->SetTextCenterCopy(
        (Account().HasEmail() ? copy.ui_accountUpdateDetails_updateEmail() : copy.ui_accountUpdateDetails_addEmail())
            ->copy());
    _passwordButton->SetTextCenterCopy((Account().HasPassword() ? copy.ui_accountUpdateDetails_updatePassword()
                                                                : copy.ui_accountUpdateDetails_addPassword())
                                           ->copy());
}

void OverlayUpdateDetails::OnEmailClick()
{
    Account().SetFlow(Account().HasEmail() ? UserFlow::UpdateEmail : UserFlow::AddEmail);
    if (Account().HasPassword())
        UIManager::overlay()->Module<OverlayEnterPassword>()->Open();
    else
        UIManager::overlay()->Module<OverlayEnterEmail>()->Open();
}

void OverlayUpdateDetails::OnPasswordClick()
{
    if (Account().HasPassword()) {
        Account().SetFlow(UserFlow::UpdatePassword);
        UIManager::overlay()->Module<OverlayEnterPassword>()->Open();
    } else {
        Account().SetFlow(UserFlow::AddPassword);
        UIManager::overlay()->Module<OverlayResetPassword>()->Open();
    }
}
