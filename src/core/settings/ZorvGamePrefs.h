#pragma once
#include "core/settings/CachedPrefs.h"

// What players want to see of matches: the switches in the footer, and which online matches stay hidden.
class ZorvGamePrefs {
public:
    static constexpr std::string_view StatsPlayerKey = "ZorvGamePrefs_StatsPlayer",
                                      StatsCardKey = "ZorvGamePrefs_StatsCard",
                                      UnlistedGamesKey = "ZorvGamePrefs_UnlistedGames",
                                      BlockedUsersKey = "ZorvGamePrefs_BlockedUsers";

    static bool StatsPlayerEnabled() { return CachedPrefs::Get(StatsPlayerKey, false); }
    static void SetStatsPlayerEnabled(bool value) { CachedPrefs::Set(StatsPlayerKey, value); }
    static bool StatsCardEnabled() { return CachedPrefs::Get(StatsCardKey, false); }
    static void SetStatsCardEnabled(bool value) { CachedPrefs::Set(StatsCardKey, value); }
    static std::vector<std::string> UnlistedGames() // rooms that the backend hides
    {
        return CachedPrefs::Get(UnlistedGamesKey, std::vector<std::string>());
    }
    static std::vector<int> BlockedUsers() { return CachedPrefs::Get(BlockedUsersKey, std::vector<int>()); }
    static void Reset() // who is blocked stays so
    {
        for (std::string_view key : {StatsPlayerKey, StatsCardKey, UnlistedGamesKey}) CachedPrefs::Delete(key);
    }
};
