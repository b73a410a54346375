/*
 * Links an account to Facebook through one of three clients, which Make picks for the platform it
 * runs on. The base part supplies the keys, the server calls and the token credential; the
 * subclasses differ in how they start, sign in and find the token. The phone link owns its client,
 * while the two cloud links reach a shared instance through Get() and keep no session state of
 * their own.
 */
#include "platform/links/ZorvFacebook.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "platform/links/AchievementSync.h"
#include "platform/links/ZorvSocial.h"

// The subclasses choose the error for an unsupported platform and the key of the id; the other
// settings are the same for the three.
ZorvFacebook::ZorvFacebook(int unsupported, std::string_view idKey)
    : ZorvSocialNetwork({.type = Zorv::SocialNetworkID::Facebook,
                         .idKey = idKey,
                         .nameKey = "facebookName",
                         .replyKey = "facebook",
                         .olderKeys = {"hasFacebook"},
                         .nameRow = "Ui_settings_nameSourceFacebook",
                         .existsCall = GameData::serverApi().SessionFacebookExists(),
                         .connectCall = GameData::serverApi().SessionFacebookLogin(),
                         .disconnectCall = GameData::serverApi().SessionFacebookLogout(),
                         .unsupported = unsupported,
                         .wrongAccount = WRONG_FACEBOOK_ACCOUNT_ERROR})
{
}

std::unique_ptr<ZorvFacebook> ZorvFacebook::Make()
{
    // The cloud test comes first: a standalone build that isn't a Facebook cloud one still gets
    // the phone link. Of the cloud builds, standalone ones get the Windows link and the rest the
    // Android link.
    if (!Platform::isFacebookCloud()) return std::make_unique<ZorvFacebookMobile>();
    if (Platform::isStandalone()) return std::make_unique<ZorvFacebookWindowsCloud>();
    return std::make_unique<ZorvFacebookAndroidCloud>();
}

bool ZorvFacebook::IsSupported() const
{
    return Platform::SupportsFacebook();
}

void ZorvFacebook::GetCredential(Credential done)
{
    // Token() is virtual, so each client supplies its own while the shape of the credential stays
    // the same.
    done(SUCCESS, {{"token", Token()}});
}

void ZorvFacebook::OnLinked()
{
    CountLink("Facebook");
}

// Phones

ZorvFacebookMobile::ZorvFacebookMobile() : ZorvFacebook(FACEBOOK_CONNECTION_ERROR) {}

void ZorvFacebookMobile::Prepare()
{
    // Starts early only for a player who is logged in and of the required age. The answer is
    // ignored, as nobody is waiting for it yet.
    if (Zorv::IsLoggedIn() && Zorv::Social().IsRequiredAge()) _client.Init([](bool) {});
}

void ZorvFacebookMobile::Start(Answer done)
{
    _client.Init(ErrorUnless(std::move(done), FACEBOOK_CONNECTION_ERROR));
}

void ZorvFacebookMobile::SignIn(Answer done)
{
    _client.LogIn(ErrorUnless(std::move(done), FACEBOOK_AUTH_ERROR));
}

// The cloud store on Android

static FacebookCloudAndroidSocial& AndroidCloud()
{
    return FacebookCloudAndroidSocial::Get();
}

ZorvFacebookAndroidCloud::ZorvFacebookAndroidCloud() : ZorvFacebook(FB_CLOUD_ANDROID_SUPPORTED) {}

void ZorvFacebookAndroidCloud::Prepare()
{
    // Goes through the same two steps as a real start, with the error code ignored.
    Start([](int) {});
}

bool ZorvFacebookAndroidCloud::IsStarted() const
{
    // Both parts have to be up; with the SDK alone, Start still has the cloud to do.
    return AndroidCloud().IsSDKInitialized() && AndroidCloud().IsCloudInitialized();
}

void ZorvFacebookAndroidCloud::Start(Answer done)
{
    // Second step of the start. It copies done, because InitSDK may call it after Start has
    // returned.
    const auto startCloud = [done](bool isReady) {
        if (!isReady) return done(FB_CLOUD_ANDROID_SDK_INIT_ERROR);
        AndroidCloud().InitCloud(ErrorUnless(done, FB_CLOUD_ANDROID_INIT_ERROR));
    };
    // An SDK that is already up is not started again. If the SDK came up but the cloud failed, the
    // next Start goes straight to InitCloud.
    AndroidCloud().IsSDKInitialized() ? startCloud(true) : AndroidCloud().InitSDK(startCloud);
}

bool ZorvFacebookAndroidCloud::IsSignedIn() const
{
    return AndroidCloud().IsLoggedIn();
}

void ZorvFacebookAndroidCloud::SignIn(Answer done)
{
    AndroidCloud().LogIn(ErrorUnless(std::move(done), FB_CLOUD_ANDROID_LOGIN_ERROR));
}

void ZorvFacebookAndroidCloud::SignOut()
{
    AndroidCloud().LogOut();
}

std::string ZorvFacebookAndroidCloud::Token() const
{
    return AndroidCloud().AccessToken();
}

// The cloud store on Windows

static FacebookCloudWindowsSocial& WindowsCloud()
{
    return FacebookCloudWindowsSocial::Get();
}

// This link has an id key of its own, so its id is kept apart from the "facebookID" of the other
// two.
ZorvFacebookWindowsCloud::ZorvFacebookWindowsCloud() : ZorvFacebook(FACEBOOK_CONNECTION_ERROR, "facebookCloudID") {}

void ZorvFacebookWindowsCloud::Prepare()
{
    WindowsCloud().Init({});
}

void ZorvFacebookWindowsCloud::Update()
{
    WindowsCloud().Update();
}

bool ZorvFacebookWindowsCloud::IsStarted() const
{
    return WindowsCloud().IsInitialized();
}

void ZorvFacebookWindowsCloud::Start(Answer done)
{
    WindowsCloud().Init(ErrorUnless(std::move(done), FACEBOOK_CONNECTION_ERROR));
}

bool ZorvFacebookWindowsCloud::IsSignedIn() const
{
    return WindowsCloud().IsLoggedIn();
}

void ZorvFacebookWindowsCloud::SignIn(Answer done)
{
    WindowsCloud().Login(ErrorUnless(std::move(done), FACEBOOK_AUTH_ERROR));
}

void ZorvFacebookWindowsCloud::SignOut()
{
    // Logout is called only for a signed-in player, so signing out twice does nothing the second
    // time.
    if (IsSignedIn()) WindowsCloud().Logout();
}
