#pragma once
#include "core/CachedPrefs.h"

// What players switched on in the footer of the match, for their next matches too.
class ZorvGamePrefs {
public:
    static bool StatsPlayerEnabled() { return CachedPrefs::Get("ZorvGamePrefs_StatsPlayer", false); }
    static void SetStatsPlayerEnabled(bool value) { CachedPrefs::Set("ZorvGamePrefs_StatsPlayer", value); }
    static bool StatsCardEnabled() { return CachedPrefs::Get("ZorvGamePrefs_StatsCard", false); }
    static void SetStatsCardEnabled(bool value) { CachedPrefs::Set("ZorvGamePrefs_StatsCard", value); }
};
