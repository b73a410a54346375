#pragma once
#include "platform/links/FacebookSocial.h"
#include "platform/links/ZorvSocialNetwork.h"

// The link to Facebook. Phones, and its cloud store on Android and Windows, each have a client of their own.
class ZorvFacebook : public ZorvSocialNetwork {
public:
    static std::unique_ptr<ZorvFacebook> Make(); // the one for this build
    bool IsSupported() const override;
    virtual void Prepare() {} // at start-up, so that it is ready when the player wants it

protected:
    ZorvFacebook(int unsupported, std::string_view idKey = "facebookID");
    virtual std::string Token() const = 0;

private:
    void GetCredential(Credential done) override;
    void OnLinked() override;
};

class ZorvFacebookMobile final : public ZorvFacebook {
public:
    ZorvFacebookMobile();
    void Prepare() override;

private:
    bool IsStarted() const override { return _client.IsInitialized(); }
    void Start(Answer done) override;
    bool IsSignedIn() const override { return _client.IsLoggedIn(); }
    void SignIn(Answer done) override;
    void SignOut() override { _client.LogOut(); }
    std::string Token() const override { return _client.AccessToken(); }

    FacebookSocial _client;
};

class ZorvFacebookAndroidCloud final : public ZorvFacebook {
public:
    ZorvFacebookAndroidCloud();
    void Prepare() override;

private:
    bool IsStarted() const override;
    void Start(Answer done) override;
    bool IsSignedIn() const override;
    void SignIn(Answer done) override;
    void SignOut() override;
    std::string Token() const override;
};

class ZorvFacebookWindowsCloud final : public ZorvFacebook {
public:
    ZorvFacebookWindowsCloud();
    void Prepare() override;
    void Update() override;
    void Reset() override {} // who plays there is always the same

private:
    bool IsStarted() const override;
    void Start(Answer done) override;
    bool IsSignedIn() const override;
    void SignIn(Answer done) override;
    void SignOut() override;
    std::string Token() const override { return {}; }
};
