#pragma once
#include "platform/services/OutsideService.h"

// What Apple's phones say about push messages. Answers come from any thread.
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
};
