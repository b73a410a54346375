#pragma once
#include "backend/ZorvModule.h"
#include "core/settings/ZorvGamePrefs.h"
#include "data/DServerApi.h"
#include <span>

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
