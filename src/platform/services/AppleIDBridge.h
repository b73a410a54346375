#pragma once
#include "core/values/EnumUtil.h"
#include "platform/services/OutsideService.h"
#include <string>

// How a sign-in with Apple went.
struct AppleIDResultInfo {
    enum class AppleIDErrorCode {
        Success = 0,
        Unknown = 1,
        UnsupportedVersion = 2,
        AuthenticationError = 3,
        UnsupportedPlatform = 4,
        MarshalError = 5,
    };
    explicit AppleIDResultInfo(int nativeErrorCode, std::string nativeErrorMessage = {});
    std::string ToString() const; // for the log

    bool success;
    int nativeErrorCode;
    std::string nativeErrorMessage;
    AppleIDErrorCode errorCode;
    std::string errorInfo, errorMessage;
};

template <> inline constexpr auto EnumNames<AppleIDResultInfo::AppleIDErrorCode> =
    NamesInOrder<AppleIDResultInfo::AppleIDErrorCode>(
        {"Success", "Unknown", "UnsupportedVersion", "AuthenticationError", "UnsupportedPlatform", "MarshalError"});

// Sign in with Apple, which is not Game Center.
class AppleIDBridge : public OutsideService<AppleIDBridge> {
public:
    struct Identity {
        std::string code, name, userID, tokenID; // the code is good for one call to the backend
    };
    virtual void SignIn(std::function<void(const AppleIDResultInfo& result, const Identity&)> done)
    {
        done(AppleIDResultInfo(int(AppleIDResultInfo::AppleIDErrorCode::UnsupportedPlatform)), {});
    }
};
