#pragma once
#include "backend/ZorvModule.h"
#include "core/CachedPrefs.h"
#include "data/DServerApi.h"
#include <span>

// What this player wants to see of online matches.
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
    static void Reset(); // who is blocked stays so
};

// Which online matches are hidden from this player.
class ZorvGame final : public ZorvModule {
public:
    void UpdateGamesList(DServerApi::delegateLoaded callback);
    void ParseGamesList(const Json& reply);
    void ParseBlockedUserList(const Json& reply);
    void AddBlockedUser(int32_t userID);
    // A room by its name, its host and those whom the host doesn't want to meet.
    bool IsGameBlockedOrUnlisted(const std::string& room, int64_t hostUserID, std::span<const int> blockedUsers) const;

    void Reset() override { ZorvGamePrefs::Reset(); }
};
