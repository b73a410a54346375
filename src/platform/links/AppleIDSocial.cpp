/*
 * Lets one sign-in run at a time and stores the identity it brings.
 */
#include "platform/links/AppleIDSocial.h"
#include "core/device/Platform.h"
#include "engine/base/Log.h"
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
    AppleIDBridge::Get().SignIn([this, callback = std::move(callback)](const AppleIDResultInfo& result,
                                                                       const AppleIDBridge::Identity& identity) {
        // The flags are changed on the main thread, wherever the answer comes in. Result and
        // identity are captured by copy, as the references may end with the bridge's callback;
        // this object itself must still exist by then.
        MainThread::Run([=, this] {
            _isSigningIn = false;
            _isSignedIn = result.success;
            if (result.success)
                _identity = identity;
            else
                Log::Info("Sign in with Apple: " + result.ToString());
            callback(result.success);
        });
    });
}
