#pragma once
#include "engine/base/Json.h"
#include "platform/services/OutsideService.h"
#include <optional>
#include <string>

// What phones say about notices: Android's whether the player lets them come up, Apple's whether push messages may come
// and with what the game was opened. Answers come from any thread.
class NotificationBridge : public OutsideService<NotificationBridge> {
public:
    enum class NotificationErrorCode {
        Success = 0,
        Unknown = 1,
        SerializationError = 2,
        DeserializationError = 3,
        NotificationCenterNotSupported = 4,
        PlatformError = 5,
    };
    enum class AuthorizationState { Unknown = -1, Undetermined = 0, Denied = 1, Authorized = 2 };
    using Callback = std::function<void(bool success, NotificationErrorCode errorCode, AuthorizationState state)>;

    virtual void GetAuthorizationState(Callback callback)
    {
        callback(false, NotificationErrorCode::PlatformError, AuthorizationState::Unknown);
    }
    virtual void RequestAuthorization(Callback callback) // the phone asks the player
    {
        callback(false, NotificationErrorCode::PlatformError, AuthorizationState::Unknown);
    }
    virtual bool AreNotificationsEnabled() { return false; }
    virtual std::string GetRawLaunchInfo() { return {}; } // JSON
    std::optional<Json> GetLaunchInfo() { return Json::TryRead(GetRawLaunchInfo()); }
};
