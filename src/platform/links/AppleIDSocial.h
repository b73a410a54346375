/*
 * Holds the flags of the session and the identity from the last successful sign-in for others to
 * read; Init must come before SignIn, which otherwise answers false.
 */
#pragma once
#include "platform/services/AppleIDBridge.h"

// The player's session with Sign in with Apple.
class AppleIDSocial {
public:
    using Answer = AppleIDBridge::Answer;

    bool IsInitialized() const { return _isInitialized; }
    bool IsSigningIn() const { return _isSigningIn; }
    bool IsSignedIn() const { return _isSignedIn; }
    const std::string& AuthorizationCode() const { return _identity.code; }
    const std::string& DisplayName() const { return _identity.name; } // empty when the player shares none
    const std::string& UserID() const { return _identity.userID; }
    const std::string& TokenID() const { return _identity.tokenID; }

    void Init(Answer callback);
    void SignIn(Answer callback);
    // Only the flag falls; the identity stays until the next successful SignIn, so ask IsSignedIn
    // before using it.
    void SignOut() { _isSignedIn = false; }

private:
    bool _isInitialized = false, _isSigningIn = false, _isSignedIn = false;
    AppleIDBridge::Identity _identity;
};
