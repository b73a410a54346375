#pragma once
#include "backend/Zorv.h"

class LoginScreen;

// The ways to sign in with an account at another service, as many as the build supports.
class LoginServices {
public:
    explicit LoginServices(LoginScreen& screen) : _screen(screen) {}

    void Init();
    void Enter();
    void RetryAfterLogout();               // with the service that was tried last
    bool CheckSteam();                     // Steam's own edition needs Steam: false, and the player hears why
    bool LinksAfterwards() const;          // the editions of other stores keep the account there
    void Link(std::function<void()> then); // and the player hears when that fails

private:
    void SignIn(Zorv::SocialNetworkID network);
    void OnLinkedAccount(int error);
    void AskSteam();
    bool IsOffered(Zorv::SocialNetworkID network) const;

    LoginScreen& _screen;
    Zorv::SocialNetworkID _lastNetworkAttempt = Zorv::SocialNetworkID::None;
    int _facebookCloudLoginErrorCount = 0;
};
