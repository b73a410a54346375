#include "platform/links/AppleIDSocial.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"

void AppleIDSocial::Init(Answer callback)
{
    _isInitialized = Platform::SupportsAppleID();
    callback(_isInitialized);
}

void AppleIDSocial::SignIn(Answer callback)
{
    if (!_isInitialized || _isSigningIn) return callback(false);
    _isSigningIn = true;
    AppleIDBridge::Get().SignIn(
        [this, callback = std::move(callback)](bool success, const AppleIDBridge::Identity& identity) {
            MainThread::Run([=, this] {
                _isSigningIn = false;
                _isSignedIn = success;
                if (success) _identity = identity;
                callback(success);
            });
        });
}
