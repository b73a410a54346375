#include "backend/ZorvStats.h"
#include "backend/Zorv.h"
#include "core/CachedPrefs.h"

static constexpr std::string_view GameStatsKey = "ZorvStats_GameStatsKey",
                                  NextUpdateTimeKey = "ZorvStats_NextUpdateTimeKey";

void ZorvStats::Initialize()
{
    Zorv::IsLoggedIn() ? LoadPrefs() : ClearPrefs();
}

void ZorvStats::LoadPrefs()
{
    _game = ZorvGameStatsData::Read(CachedPrefs::Get(GameStatsKey, ""));
}

void ZorvStats::SavePrefs()
{
    CachedPrefs::Set(GameStatsKey, _game.Write());
}

void ZorvStats::ClearPrefs()
{
    _game = {};
    CachedPrefs::Delete(GameStatsKey);
    CachedPrefs::Delete(NextUpdateTimeKey);
}
