#pragma once
#include "platform/services/OutsideService.h"
#include <string>

// Sign in with Apple, which is not Game Center.
class AppleIDBridge : public OutsideService<AppleIDBridge> {
public:
    struct Identity {
        std::string code, name, userID, tokenID; // the code is good for one call to the backend
    };
    virtual void SignIn(std::function<void(bool success, const Identity&)> done) { done(false, {}); }
};
