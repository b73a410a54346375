/*
 * Joins a GameCenterSocial client to the linking hooks of ZorvSocialNetwork.
 */
#pragma once
#include "platform/links/GameCenterSocial.h"
#include "platform/links/ZorvSocialNetwork.h"

class ZorvGameCenter final : public ZorvSocialNetwork {
public:
    ZorvGameCenter();
    /* Lets PlatformContent unlock achievements in the same session that the link signed in. */
    GameCenterSocial& Client() { return _client; }
    bool IsSupported() const override;

private:
    bool IsStarted() const override { return _client.IsInitialized(); }
    void Start(Answer done) override;
    bool IsSignedIn() const override { return _client.IsLoggedIn(); }
    void SignIn(Answer done) override;
    void SignOut() override { _client.LogOut(); }
    void GetCredential(Credential done) override;
    void OnLinked() override;

    GameCenterSocial _client;
};
