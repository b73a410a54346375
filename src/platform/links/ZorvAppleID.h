/*
 * Joins an AppleIDSocial client to ZorvSocialNetwork by overriding its hooks for starting, signing
 * in and out, and fetching the credential.
 */
#pragma once
#include "platform/links/AppleIDSocial.h"
#include "platform/links/ZorvSocialNetwork.h"

class ZorvAppleID final : public ZorvSocialNetwork {
public:
    ZorvAppleID();
    bool IsSupported() const override;

private:
    bool IsStarted() const override { return _client.IsInitialized(); }
    void Start(Answer done) override;
    bool IsSignedIn() const override { return _client.IsSignedIn(); }
    void SignIn(Answer done) override;
    void SignOut() override { _client.SignOut(); }
    void GetCredential(Credential done) override;
    void OnLinked() override;

    /* Held by value, so it lives exactly as long as the link. */
    AppleIDSocial _client;
};
