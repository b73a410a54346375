/*
 * Links an account through Sign in with Apple. The constructor hands the base class the keys,
 * server calls and error codes of this network, and the overrides start the client, sign in and
 * supply the credential.
 */
#include "platform/links/ZorvAppleID.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "platform/links/AchievementSync.h"

// Designated initializers have to keep the order in which the fields are declared, or this won't
// compile.
ZorvAppleID::ZorvAppleID()
    : ZorvSocialNetwork({.type = Zorv::SocialNetworkID::AppleID,
                         .idKey = "AppleID",
                         .nameKey = "AppleIDUserName",
                         .replyKey = "appleid",
                         .olderKeys = {"hasAppleID"},
                         .nameRow = "ui_settings_AppleID_nameSource",
                         .existsCall = GameData::serverApi().SessionAppleIDExists(),
                         .connectCall = GameData::serverApi().SessionAppleIDLogin(),
                         .disconnectCall = GameData::serverApi().SessionAppleIDLogout(),
                         .unsupported = APPLE_ID_PLATFORM_UNSUPPORTED,
                         .wrongAccount = APPLE_ID_WRONG_ACCOUNT})
{
}

bool ZorvAppleID::IsSupported() const
{
    return Platform::SupportsAppleID();
}

void ZorvAppleID::Start(Answer done)
{
    // ErrorUnless turns the client's yes or no into the code that done takes.
    _client.Init(ErrorUnless(std::move(done), APPLE_ID_INIT_ERROR));
}

void ZorvAppleID::SignIn(Answer done)
{
    _client.SignIn(ErrorUnless(std::move(done), APPLE_ID_AUTH_ERROR));
}

void ZorvAppleID::GetCredential(Credential done)
{
    // Answers at once from what the client holds, so the sign-in has to come first.
    done(SUCCESS, {{"code", _client.AuthorizationCode()}, {"displayName", _client.DisplayName()}});
}

void ZorvAppleID::OnLinked()
{
    CountLink("Apple ID");
}
