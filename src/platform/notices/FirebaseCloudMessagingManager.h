#pragma once
#include "platform/services/NotificationBridge.h"
#include <functional>
#include <string>
#include <vector>

// Push messages: friends reach the player while the game isn't open. Only on phones, only of players who are older than
// 15 and have agreed. What a message tells goes the way of all notices.
class FirebaseCloudMessagingManager {
public:
    using Callback = std::function<void(bool isAvailable)>;
    static void Init(Callback callback);              // asks the player, the first time
    static void CheckAvailability(Callback callback); // after a change of the settings
    static bool IsAvailable() { return _isAvailable; }
    static std::string PushToken(); // by which the backend reaches this device; empty when it may not
    static void Reset();            // as in a new run

private:
    static bool MayUse();
    static void OnAfterFirebaseInitialized(bool isFirebaseAvailable);
    static void AskForPermission();
    static void OnAuthorization(bool success, NotificationBridge::AuthorizationState state, bool wasAsked);
    static void OnPushNotificationsAuthorized();
    static void OnNotAvailable();
    static void Finish(bool isAvailable);

    static inline bool _isAvailable = false, _isInitialized = false, _isInitializing = false, _isSubscribed = false;
    static inline std::vector<Callback> _initializeCallback;
    static inline std::string _pushToken;
};
