/*
 * Links an account to Google Play Games and then compares achievements with it. After the client
 * has signed in, a server auth code is fetched as the credential, and OnLinked loads the
 * achievements for the sync. Whether the sign-in is silent is passed on to the client and also
 * decides if certain backend errors may be passed over.
 */
#include "platform/links/ZorvGooglePlay.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "platform/links/AchievementSync.h"

ZorvGooglePlay::ZorvGooglePlay()
    : ZorvSocialNetwork({.type = Zorv::SocialNetworkID::Google,
                         .idKey = "googlePlayID",
                         .nameKey = "googleName",
                         .replyKey = "google",
                         .olderKeys = {"hasGooglePlay", "hasGoogle"},
                         .nameRow = "Ui_settings_nameSourceGooglePlay",
                         .existsCall = GameData::serverApi().SessionGooglePlayExists(),
                         .connectCall = GameData::serverApi().SessionGooglePlayLogin(),
                         .disconnectCall = GameData::serverApi().SessionGooglePlayLogout(),
                         .unsupported = PLATFORM_NEEDS_BE_ANDROID,
                         .wrongAccount = WRONG_GOOGLEPLAY_ACCOUNT_ERROR})
{
}

bool ZorvGooglePlay::IsSupported() const
{
    return Platform::SupportsGooglePlay();
}

void ZorvGooglePlay::Start(Answer done)
{
    _client.Init(ErrorUnless(std::move(done), GOOGLEPLAY_CONNECTION_ERROR));
}

void ZorvGooglePlay::SignIn(Answer done)
{
    _client.LogIn(ErrorUnless(std::move(done), GOOGLEPLAY_AUTH_ERROR), _silentLogin);
}

void ZorvGooglePlay::GetCredential(Credential done)
{
    // Each credential takes a fresh code, since the client gives one out only once. This may need
    // a request to Google, so done can be called later.
    _client.GetUnusedServerAuthCode([done = std::move(done)](bool success, const std::string& code) {
        done(success ? int(SUCCESS) : GOOGLEPLAY_AUTH_CODE_ERROR, {{"code", code}});
    });
}

// The backend couldn't ask Google about the code; the next one may do.
bool ZorvGooglePlay::ConnectsDespite(int existsError) const
{
    // After a silent sign-in the answer is no even for these two errors; otherwise they alone let
    // the connection go on.
    return !_silentLogin && (existsError == GOOGLEPLAY_TOKEN_ERROR || existsError == GOOGLEPLAY_TOKEN_FAILED);
}

void ZorvGooglePlay::OnLinked()
{
    CountLink("GooglePlay");
    const auto sync = [this](bool isLoaded) {
        if (!isLoaded) return;
        SyncAchievements(*GameData::achievements().a_playChromecastGame(), [this](const DAchievements& row) {
            const GooglePlaySocial::Achievement* there = _client.GetAchievement(row.idGooglePlay);
            // Three answers are possible: unlocked, locked, or nothing when Google's list has no
            // such achievement.
            return there ? std::optional(there->isUnlocked) : std::nullopt;
        });
    };
    // No refresh is forced, so a list loaded earlier in this session is used again.
    _client.LoadAchievements(sync, false);
}
