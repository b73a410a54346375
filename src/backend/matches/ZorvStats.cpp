/*
 * Keeps the signed-in player's statistics in memory and in the preferences, and fetches them from
 * the backend. UpdateUserStats replaces the local record and passes position and rank on to Zorv,
 * while GetUserStats only hands the answer to its caller. The time of the next allowed fetch is
 * stored too, so the limit outlasts a restart.
 */
#include "backend/matches/ZorvStats.h"
#include "backend/Zorv.h"
#include "backend/social/ZorvPlayerData.h"
#include "core/ZorvErrorCode.h"
#include "core/device/NetworkTime.h"
#include "core/settings/CachedPrefs.h"
#include "data/GameData.h"

static constexpr std::string_view gameStatsKey = "ZorvStats_GameStatsKey",
                                  nextUpdateTimeKey = "ZorvStats_NextUpdateTimeKey";

// Also for whoever plays without an account.
void ZorvStats::Initialize()
{
    LoadPrefs();
}

void ZorvStats::LoadPrefs()
{
    _game = ZorvGameStatsData::Read(CachedPrefs::Get(gameStatsKey, ""));
}

void ZorvStats::SavePrefs()
{
    CachedPrefs::Set(gameStatsKey, _game.Write());
}

void ZorvStats::ClearPrefs()
{
    _game = {};
    CachedPrefs::Delete(gameStatsKey);
    // Without this the next player to sign in might have to wait out the pause of the former one.
    CachedPrefs::Delete(nextUpdateTimeKey);
}

void ZorvStats::UpdateUserStats(DServerApi::delegateLoaded callback)
{
    constexpr int64_t pause = 2 * 60 * TimeSpan::ticksPerSecond;
    const int64_t next = CachedPrefs::Get(nextUpdateTimeKey, int64_t(-1));
    // After an answer at 12:00:00 requests are refused up to and including 12:02:00. The default
    // of -1 lets the very first one through.
    if (!Zorv::IsLoggedIn() || next >= NetworkTime::UtcNow().Ticks()) {
        if (callback)
            callback(*GameData::serverApi().StatsUser(), Zorv::IsLoggedIn() ? RATE_LIMIT_REACHED : ZORV_NOT_LOGGED_IN);
        return;
    }
    GameData::serverApi().StatsUser()->Ask(
        [this, callback](const DServerApi& item, int error) {
            if (error == SUCCESS && item.LoadedData()) {
                // The pause starts only with a usable answer, so a failed request can be repeated
                // at once.
                CachedPrefs::Set(nextUpdateTimeKey, NetworkTime::UtcNow().Ticks() + pause);
                const ZorvDetailedPlayerData player(*item.LoadedData());
                // The record is replaced, not merged: matches counted locally give way to the
                // backend's figures.
                _game = player.GameStats();
                Zorv::SetLeaderboardPos(player.Position());
                Zorv::SetRank(player.Rank());
                SavePrefs();
            }
            if (callback) callback(item, error);
        },
        Json::List{Zorv::UserID()});
}

void ZorvStats::GetUserStats(DServerApi::delegateLoaded callback, const ZorvFriends::UserQueryInfo& userQuery)
{
    const DServerApi& call = *GameData::serverApi().StatsUser();
    const Json::Object parameters = userQuery.Parameters();
    // An empty query makes no request. The callback is moved only on this path, so it can still be
    // called below.
    if (!parameters.empty()) return call.Call(std::move(callback), parameters);
    if (callback) callback(call, CALL_ERROR_INVALID_PARAMETERS);
}
