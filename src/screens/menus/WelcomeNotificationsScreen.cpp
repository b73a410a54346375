/*
 * Asks once about push notifications and leads on to home. A press on next starts a chain in which
 * each step waits for the answer of the one before: messaging is set up, the user's settings are
 * saved, the push token is sent. Where messages are refused or impossible the chain is cut short.
 * All ways out go through GoToNextScreen, which remembers that the question was put.
 */
#include "screens/menus/WelcomeNotificationsScreen.h"
#include "backend/Zorv.h"
#include "backend/ZorvNotification.h"
#include "backend/matches/ZorvStats.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "platform/analytics/FirebaseRemoteConfigManager.h"
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "platform/notices/NotificationManager.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "ui/elements/TitledText.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

bool WelcomeNotificationsScreen::IsDue()
{
    constexpr int gamesBefore = 4;
    // More than 4 completed games means that the fifth makes the screen due.
    // HasRequestedNotifications, set on leaving, keeps it from coming back.
    return Platform::SupportsPushNotifications() && Zorv::IsLoggedIn() && !Zorv::HasRequestedNotifications() &&
           Zorv::IsAdult() && Zorv::Stats().Game().GamesCompleted() > gamesBefore;
}

void WelcomeNotificationsScreen::Init()
{
    BaseScreen::Init();
    _title = Get<Label>("all/card/title");
    _about = Get<Label>("all/card/about");
}

void WelcomeNotificationsScreen::Enter()
{
    BaseScreen::Enter();
    const TitledText text(std::string(UICopy::Row("ui_welcomeNotifications_popupPrompt")->copy()));
    _title->SetText(text.title);
    _about->SetText(text.body);
    _isPending = false;
    SetBackButtonVisibility(false);
    SetNextButtonVisibility(true);
    UIManager::overlay()->Module<OverlayFriendsButton>()->Hide();
}

void WelcomeNotificationsScreen::OnNextButtonPressed()
{
    // A second press while an answer is awaited would start the whole chain again.
    if (_isPending) return;
    if (!NotificationManager::IsRequiredAge() || !Platform::SupportsFirebase()) {
        // Without the age or the platform for it the setting is switched off and the player goes
        // on, rather than being held here.
        Zorv::SetPushNotifications(false);
        return GoToNextScreen();
    }
    _isPending = true;
    FirebaseCloudMessagingManager::Init([this](bool isAvailable) {
        if (isAvailable) FirebaseRemoteConfigManager::CheckFirebaseConfig();
        // Read only now, after the set-up has answered. If push is off there is nothing to save
        // and no token to send.
        Zorv::PushNotifications() ? SaveSettings() : GoToNextScreen();
    });
}

void WelcomeNotificationsScreen::SaveSettings()
{
    Zorv::UpdateUserSettings(
        [this](const DServerApi&, int error) {
            if (error == SUCCESS) return SendPushToken();
            _isPending = false; // the player can try again
            HandleError(error);
        },
        false);
}

void WelcomeNotificationsScreen::SendPushToken()
{
    Zorv::Notification().AttemptToSendPushToken([this](const DServerApi&, int error) {
        // The settings are saved by now, so a failed token is at most reported and doesn't keep
        // the player here. CALL_ERROR_NOT_REQUIRED isn't even reported.
        if (error != SUCCESS && error != CALL_ERROR_NOT_REQUIRED) HandleError(error);
        GoToNextScreen();
    });
}

void WelcomeNotificationsScreen::GoToNextScreen()
{
    _isPending = false;
    Zorv::SetHasRequestedNotifications(true); // also where no message can come: nobody is asked twice
    Zorv::SetRegistrationComplete();
    UIManager::Goto(eState::home);
}
