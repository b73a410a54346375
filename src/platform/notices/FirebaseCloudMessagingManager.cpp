/*
 * Brings push messages from the first request to a settled yes or no and keeps the device's token.
 * Init starts Firebase, subscribes once and then either trusts the earlier answer of the player or
 * asks: by an own popup on Android, through the system on iOS. A start that gets its answers ends
 * in Finish, which sets the flags and calls those who waited in _initializeCallback. The state is
 * static and is changed on the main thread when tokens or permissions arrive.
 */
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "backend/ZorvNotification.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"
#include "platform/analytics/AppsFlyerManager.h"
#include "platform/analytics/FirebaseManager.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

using AuthorizationState = NotificationBridge::AuthorizationState;

bool FirebaseCloudMessagingManager::MayUse()
{
    return Zorv::IsLoggedIn() && FirebaseManager::IsRequiredAge();
}

std::string FirebaseCloudMessagingManager::PushToken()
{
    return _isAvailable && Zorv::PushNotifications() && Zorv::HasRequestedNotifications() ? _pushToken : "";
}

void FirebaseCloudMessagingManager::Init(Callback callback)
{
    if (!callback) callback = [](bool) {};
    // Who comes during a start waits for the same result instead of beginning another.
    if (_isInitializing) return _initializeCallback.push_back(std::move(callback));
    // A player who may not use it gets an answer, but _isInitialized stays false, so a later Init
    // can still start.
    if (_isInitialized || !MayUse()) return callback(_isAvailable);
    _isInitializing = true;
    // Queued before the start, so that Finish finds it even if Firebase answers at once.
    _initializeCallback.push_back(std::move(callback));
    FirebaseManager::Init(OnAfterFirebaseInitialized);
}

void FirebaseCloudMessagingManager::CheckAvailability(Callback callback)
{
    _isAvailable = MayUse() && Zorv::PushNotifications();
    _isAvailable && !_isInitialized ? Init(std::move(callback)) : callback(_isAvailable);
}

void FirebaseCloudMessagingManager::OnAfterFirebaseInitialized(bool isFirebaseAvailable)
{
    if (!isFirebaseAvailable) return OnNotAvailable();
    // A second pass must not subscribe again, or each message would be parsed twice.
    if (!std::exchange(_isSubscribed, true))
        FirebaseMessaging::Get().Subscribe(
            [](const std::string& token) {
                MainThread::Run([token] {
                    _pushToken = token;
                    AppsFlyerManager::Init();
                });
            },
            [](const Json& data) { MainThread::Run([data] { Zorv::Notification().ParseNotification(data); }); });
    Zorv::HasRequestedNotifications() ? OnPushNotificationsAuthorized() : AskForPermission();
}

void FirebaseCloudMessagingManager::AskForPermission()
{
    if (Platform::isAndroid()) {
        const auto answer = [](OverlayPopup::Response response) {
            Zorv::SetHasRequestedNotifications(true);
            // Any response but Confirm counts as a no.
            Zorv::SetPushNotifications(response == OverlayPopup::Response::Confirm);
            OnPushNotificationsAuthorized();
        };
        return UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Attention, true, true, answer,
                                                   UICopy::Row("ui_welcomeNotifications_popupPrompt"));
    }
    if (!Platform::isIOS()) return OnNotAvailable();
    NotificationBridge::Get().GetAuthorizationState([](bool success, auto, AuthorizationState state) {
        MainThread::Run([=] { OnAuthorization(success, state, false); });
    });
}

// The phone has a question of its own, which it asks once.
void FirebaseCloudMessagingManager::OnAuthorization(bool success, AuthorizationState state, bool wasAsked)
{
    // Undetermined leads to the system's question, whose result comes back with wasAsked set. That
    // second round can't ask again, whatever the state is then.
    if (success && state == AuthorizationState::Undetermined && !wasAsked)
        return NotificationBridge::Get().RequestAuthorization([](bool isDone, auto, AuthorizationState now) {
            MainThread::Run([=] { OnAuthorization(isDone, now, true); });
        });
    // A state query that failed before the question doesn't count as asked, so a later start can
    // still ask.
    if (success || wasAsked) Zorv::SetHasRequestedNotifications(true);
    if (!success || state != AuthorizationState::Authorized) return OnNotAvailable();
    Zorv::SetPushNotifications(true);
    OnPushNotificationsAuthorized();
}

void FirebaseCloudMessagingManager::OnPushNotificationsAuthorized()
{
    if (!Zorv::PushNotifications()) return OnNotAvailable();
    FirebaseMessaging::Get().SetTokenRegistrationOnInit(true);
    Finish(true);
}

void FirebaseCloudMessagingManager::OnNotAvailable()
{
    Zorv::SetPushNotifications(false);
    // Without Firebase the messaging service isn't touched.
    if (FirebaseManager::IsAvailable()) FirebaseMessaging::Get().SetTokenRegistrationOnInit(false);
    Finish(false);
}

void FirebaseCloudMessagingManager::Finish(bool isAvailable)
{
    _isInitializing = false;
    _isInitialized = true;
    _isAvailable = isAvailable;
    // The list is emptied and the flags are set before the calls, so a callback may call Init: it
    // is answered at once and doesn't change the list being walked.
    for (const Callback& callback : std::exchange(_initializeCallback, {})) callback(isAvailable);
}

void FirebaseCloudMessagingManager::Reset()
{
    _isAvailable = _isInitialized = _isInitializing = _isSubscribed = false;
    // Those who still wait are dropped without an answer.
    _initializeCallback.clear();
    _pushToken.clear();
}
