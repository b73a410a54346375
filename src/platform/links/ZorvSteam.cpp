/*
 * Fits the shared Steam client into the sign-in steps of ZorvSocialNetwork and gives them Steam's
 * keys, server calls and errors. The base class decides when a step runs; here it is passed to
 * SteamSocial, whose yes or no becomes an error code. Sending the friend list stands apart from
 * this and is started by a call from outside.
 */
#include "platform/links/ZorvSteam.h"
#include "backend/social/ZorvFriends.h"
#include "core/ZorvErrorCode.h"
#include "core/device/Platform.h"
#include "data/GameData.h"
#include "platform/links/AchievementSync.h"
#include "platform/services/SteamSocial.h"

ZorvSteam::ZorvSteam()
    : ZorvSocialNetwork({.type = Zorv::SocialNetworkID::Steam,
                         .idKey = "steamID",
                         .nameKey = "steamName",
                         .replyKey = "steam",
                         .olderKeys = {"hasSteam"},
                         .nameRow = "Ui_settings_nameSourceSteam",
                         .existsCall = GameData::serverApi().SessionSteamExists(),
                         .connectCall = GameData::serverApi().SessionSteamLogin(),
                         .disconnectCall = GameData::serverApi().SessionSteamLogout(),
                         .unsupported = STEAM_PLATFORM_UNSUPPORTED,
                         .wrongAccount = STEAM_WRONG_ACCOUNT})
{
}

bool ZorvSteam::IsSupported() const
{
    return Platform::isSteam();
}

bool ZorvSteam::IsStarted() const
{
    return SteamSocial::Get().IsInitialized();
}

void ZorvSteam::Start(Answer done)
{
    SteamSocial::Get().Init(ErrorUnless(std::move(done), STEAM_LOGIN_INIT_ERROR));
}

bool ZorvSteam::IsSignedIn() const
{
    return SteamSocial::Get().IsAuthenticated();
}

void ZorvSteam::SignIn(Answer done)
{
    SteamSocial::Get().Authenticate(ErrorUnless(std::move(done), STEAM_LOGIN_AUTH_ERROR));
}

void ZorvSteam::SignOut()
{
    // ZorvSocial logs out its links without asking whether they are supported, so this is also
    // reached where Steam was not started.
    if (IsStarted()) SteamSocial::Get().LogOut();
}

void ZorvSteam::GetCredential(Credential done)
{
    // Answers before it returns, with the token that the client holds now.
    done(SUCCESS, {{"token", SteamSocial::Get().AuthToken()}});
}

void ZorvSteam::SendFriendList()
{
    if (_hasSentFriends || !Zorv::IsLoggedIn() || !SteamSocial::Get().IsAuthenticated()) return;
    // Set after the checks, so that a call that comes too early doesn't use up the one sending.
    // Reset leaves it as it is.
    _hasSentFriends = true;
    Zorv::Friends().UpdateSocialFriends(Type(), SteamSocial::Get().GetFriendList(), {});
}

void ZorvSteam::OnLinked()
{
    SteamSocial& steam = SteamSocial::Get();
    SyncAchievements(*GameData::achievements().a_purchaseThemePack(),
                     [&steam](const DAchievements& row) { return steam.HasUnlockedAchievement(row.idSteam); });
    // Comes after the sync, so that what this changes at Steam is stored, too.
    steam.StoreUserStats({});
}
