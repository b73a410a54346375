/*
 * Runs the flows that link the account to another service, unlink it, or log the player out. Each
 * puts up the spinner, starts a call and takes the spinner down in a callback, with a popup in
 * between where an account would be changed or lost. Logging out and unlinking both end in
 * OnUserLogout, linking in OnConnectSocialNetworkTried. A logout, an unlink and a successful link
 * raise NotifyConnectionStateChanged, from which the social buttons refresh themselves.
 */
#include "screens/account/SettingsSocialUtilities.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/calls/Server.h"
#include "core/ZorvErrorCode.h"
#include "data/TranslationData.h"
#include "platform/links/ZorvSocial.h"
#include "screens/SessionMessages.h"
#include "screens/account/OverlaySecureAccount.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <algorithm>

Event<> SettingsSocialUtilities::NotifyConnectionStateChanged;

void SettingsSocialUtilities::AttemptLogout()
{
    if (!Zorv::Social().WillLogoutDestroyAccount()) return Logout();
    UIManager::overlay()->Module<OverlaySecureAccount>()->OpenModule();
}

void SettingsSocialUtilities::Logout()
{
    UIManager::overlay()->Spinner()->Open(true, true, TranslationData::copy().ui_settings_spinner_processing());
    // The result is ignored: OnUserLogout runs after a failed call too, so the spinner doesn't
    // stay up.
    Zorv::Logout([](const DServerApi&, int) { OnUserLogout(); });
}

void SettingsSocialUtilities::OnUserLogout()
{
    UIManager::overlay()->Spinner()->Close();
    // Unlinking a service ends here as well, and then the player may still have an account. Only
    // one without a username is sent to sign in.
    if (!Zorv::User().Account().HasUsername()) SessionMessages::GotoSignIn();
    NotifyConnectionStateChanged.Raise();
}

void SettingsSocialUtilities::TryConnect(ZorvSocialNetwork& link)
{
    Connect(link, true);
}

void SettingsSocialUtilities::Connect(ZorvSocialNetwork& link, bool checkIfExists)
{
    UIManager::overlay()->Spinner()->Open(true, true, TranslationData::copy().ui_settings_connectingSocialSpinner());
    // The callback holds a mere reference, so the link has to outlive the login and also the popup
    // that may follow it.
    link.Login([&link](int error) { OnConnectSocialNetworkTried(link, error); }, checkIfExists, false, true);
}

void SettingsSocialUtilities::OnConnectSocialNetworkTried(ZorvSocialNetwork& link, int error)
{
    // The spinner stays up until the names are fetched as well, so listeners are told only after
    // that. An error of the fetch is ignored, because the link itself is already made.
    if (error == SUCCESS)
        return Zorv::Social().FetchSocialNames([](int) {
            UIManager::overlay()->Spinner()->Close();
            NotifyConnectionStateChanged.Raise();
        });
    UIManager::overlay()->Spinner()->Close();
    if (error != link.WrongAccountError()) return UIManager::current->HandleError(error);
    const auto answer = [&link](OverlayPopup::Response response) {
        // Confirm repeats the login without the check for an existing account. Any other response
        // undoes the link with an empty callback, so no event is raised.
        response == OverlayPopup::Response::Confirm ? Connect(link, false) : link.Disconnect({});
    };
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true, answer,
                                        TranslationData::copy().popup_loginWillChangeAccount());
}

void SettingsSocialUtilities::TryDisconnect(Zorv::SocialNetworkID type)
{
    const auto& copy = TranslationData::copy();
    if (!Zorv::Social().WillDisconnectDestroyAccount(type))
        return DisconnectSocialNetwork(type, copy.ui_settings_disconnectingSocialSpinner());
    const auto answer = [type](OverlayPopup::Response response) {
        if (response != OverlayPopup::Response::Confirm) return;
        // This has to come before the disconnect starts its own call, or that call could be the
        // one aborted.
        Server::AbortCurrentCall("Disconnecting Account");
        DisconnectSocialNetwork(type, TranslationData::copy().ui_settings_spinner_processing());
    };
    UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true, answer,
                                        copy.popup_disconnectWillDestroyAccount());
}

void SettingsSocialUtilities::DisconnectSocialNetwork(Zorv::SocialNetworkID type, const DTranslation* spinnerText)
{
    ZorvSocialNetwork* link = Zorv::Social().GetSocialNetwork(type);
    // Without such a network there is no call to wait for, so the flow ends at once.
    if (!link) return OnUserLogout();
    UIManager::overlay()->Spinner()->Open(true, true, spinnerText);
    link->Disconnect([](int) { OnUserLogout(); });
}

bool SettingsSocialUtilities::TellConnectionError(int errorCode)
{
    static constexpr struct {
        std::string_view service;
        // Shorter lists are filled up with zeros: Game Center names two codes and gets two zeros.
        int codes[4];
    } services[] = {
        {"ui_createProfile_btnFacebook",
         {FACEBOOK_CONNECTION_ERROR, FACEBOOK_AUTH_ERROR, FACEBOOK_USERDATA_ERROR, FACEBOOK_USERDATA_CONNECTION_ERROR}},
        {"ui_createProfile_btnGooglePlay",
         {GOOGLEPLAY_CONNECTION_ERROR, GOOGLEPLAY_AUTH_ERROR, GOOGLEPLAY_AUTH_CODE_ERROR}},
        {"ui_createProfile_btnGameCenter", {GAMECENTER_CONNECTION_ERROR, GAMECENTER_AUTH_ERROR}},
    };
    // An errorCode of 0 would match the zero that fills up the Google Play list, so only positive
    // codes are looked up.
    for (const auto& [service, codes] : services)
        if (errorCode > 0 && std::ranges::find(codes, errorCode) != std::end(codes)) {
            UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, UICopy::Row("popup_loginConnectionError"),
                                                {std::string(UICopy::Row(service)->copy()), std::to_string(errorCode)});
            return true;
        }
    return false;
}
