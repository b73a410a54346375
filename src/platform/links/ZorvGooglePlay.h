/*
 * Fits a Google Play client into the sign-in steps of ZorvSocialNetwork. The client is a member
 * here, so it lives exactly as long as the link.
 */
#pragma once
#include "platform/links/GooglePlaySocial.h"
#include "platform/links/ZorvSocialNetwork.h"

class ZorvGooglePlay final : public ZorvSocialNetwork {
public:
    ZorvGooglePlay();
    GooglePlaySocial& Client() { return _client; }
    bool SilentLogin() const { return _silentLogin; } // without Google's own dialogs
    void SetSilentLogin(bool value) { _silentLogin = value; }
    bool IsSupported() const override;

private:
    bool IsStarted() const override { return _client.IsInitialized(); }
    void Start(Answer done) override;
    bool IsSignedIn() const override { return _client.IsLoggedIn(); }
    void SignIn(Answer done) override;
    void SignOut() override { _client.LogOut(); }
    void GetCredential(Credential done) override;
    void OnLinked() override;
    // Asked with the result of the exists call before that is judged as an error; true goes
    // straight on to Connect.
    bool ConnectsDespite(int existsError) const override;

    GooglePlaySocial _client;
    bool _silentLogin = false;
};
