#pragma once
#include "backend/ZorvModule.h"
#include "backend/matches/ZorvGameStatsData.h"
#include "backend/social/ZorvFriends.h"

// The lifetime statistics of the player who is signed in.
class ZorvStats final : public ZorvModule {
public:
    ZorvGameStatsData& Game() { return _game; }

    // Fetches them anew, at most once every two minutes. The answer comes in any case.
    void UpdateUserStats(DServerApi::delegateLoaded callback);
    // Those of another player.
    void GetUserStats(DServerApi::delegateLoaded callback, const ZorvFriends::UserQueryInfo& userQuery);

    void Initialize() override;
    void LoadPrefs() override;
    void SavePrefs() override;
    void ClearPrefs() override;

private:
    ZorvGameStatsData _game;
};
