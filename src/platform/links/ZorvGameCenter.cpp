/*
 * Links an account to Game Center and then compares achievements with it. The client signs the
 * player in, its user data becomes the credential for the backend, and OnLinked loads the
 * achievements to sync them against the game's own rows.
 */
#include "platform/links/ZorvGameCenter.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "platform/links/AchievementSync.h"

// To the backend this is "apple"; Sign in with Apple is "appleid".
ZorvGameCenter::ZorvGameCenter()
    : ZorvSocialNetwork({.type = Zorv::SocialNetworkID::GameCenter,
                         .idKey = "gamecenterID",
                         .nameKey = "gamecenterName",
                         .replyKey = "apple",
                         .olderKeys = {"hasApple"},
                         .nameRow = "Ui_settings_nameSourceGameCenter",
                         .existsCall = GameData::serverApi().SessionAppleExists(),
                         .connectCall = GameData::serverApi().SessionAppleLogin(),
                         .disconnectCall = GameData::serverApi().SessionAppleLogout(),
                         .unsupported = PLATFORM_NEEDS_BE_IOS,
                         .wrongAccount = WRONG_GAMECENTER_ACCOUNT_ERROR})
{
}

bool ZorvGameCenter::IsSupported() const
{
    return Platform::SupportsGameCenter();
}

void ZorvGameCenter::Start(Answer done)
{
    _client.Init(ErrorUnless(std::move(done), GAMECENTER_CONNECTION_ERROR));
}

void ZorvGameCenter::SignIn(Answer done)
{
    // As in Start, ErrorUnless turns the client's yes or no into a code, here with the error for a
    // failed sign-in.
    _client.LogIn(ErrorUnless(std::move(done), GAMECENTER_AUTH_ERROR));
}

void ZorvGameCenter::GetCredential(Credential done)
{
    // The client fills this on a successful LogIn and blanks it on LogOut, so the credential has
    // to be taken in between.
    const GameCenterBridge::UserInfo& user = _client.UserData();
    done(SUCCESS, {{"name", user.alias},
                   {"id", user.playerID},
                   {"key", user.publicKeyUrl},
                   {"signature", user.signature},
                   {"timestamp", user.timestamp},
                   {"salt", user.salt}});
}

void ZorvGameCenter::OnLinked()
{
    CountLink("GameCenter");
    // The client has to be signed in still, or this answers no and the sync is skipped. A list
    // already loaded is used as it is.
    _client.LoadAchievements([this](bool isLoaded) {
        if (!isLoaded) return;
        SyncAchievements(*GameData::achievements().a_playChromecastGame(), [this](const DAchievements& row) {
            const GameCenterSocial::AchievementInfo* there = _client.GetPlayerAchievement(row.idGameCenter);
            // A row that isn't found counts as not completed, so the result is a plain yes or no,
            // unlike in ZorvGooglePlay.
            return there && there->completed; // it only lists those with progress
        });
    });
}
