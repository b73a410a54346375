#pragma once
#include "backend/ZorvModule.h"
#include "backend/social/ZorvPlayerData.h"
#include "data/DServerApi.h"

// The best players, loaded page by page.
class ZorvLeaderboard final : public ZorvModule {
public:
    static constexpr std::size_t MaxEntries = 500;
    static constexpr int EntriesPerPage = 100;

    const std::vector<ZorvLeaderboardPlayerData>& Players() const { return _players; }
    void LoadLeaderboard(DServerApi::delegateLoaded callback, int page); // the first is 1
    void Reset() override { _players.clear(); }

private:
    bool _isLoading = false;
    std::vector<ZorvLeaderboardPlayerData> _players;
};
