#include "screens/account/SettingsSocialUtilities.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "data/TranslationData.h"
#include "platform/links/ZorvSocial.h"
#include "screens/SessionMessages.h"
#include "screens/account/OverlaySecureAccount.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

Event<> SettingsSocialUtilities::NotifyConnectionStateChanged;

void SettingsSocialUtilities::AttemptLogout()
{
    if (!Zorv::Social().WillLogoutDestroyAccount()) return Logout();
    UIManager::overlay()->Module<OverlaySecureAccount>()->OpenModule();
}

void SettingsSocialUtilities::Logout()
{
    UIManager::overlay()->Spinner()->Open(true, true, TranslationData::copy().ui_settings_spinner_processing());
    Zorv::Logout([](const DServerApi&, int) {
        UIManager::overlay()->Spinner()->Close();
        if (!Zorv::User().Account().HasUsername()) SessionMessages::GotoSignIn();
        NotifyConnectionStateChanged.Raise();
    });
}
