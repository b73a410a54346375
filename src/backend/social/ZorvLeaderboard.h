#pragma once
#include "backend/ZorvModule.h"
#include "backend/social/ZorvPlayerData.h"
#include "data/DServerApi.h"

// The best players, loaded page by page.
class ZorvLeaderboard final : public ZorvModule {
public:
    static constexpr std::size_t MaxEntries = 500;
    static constexpr int EntriesPerPage = 100;

    std::vector<ZorvLeaderboardPlayerData>& Players() { return _players; }
    void LoadLeaderboard(DServerApi::delegateLoaded callback, int page); // the first is 1
    void Reset() override; // an answer that is still on its way is dropped, and nobody hears of it

private:
    struct Page {
        DServerApi::delegateLoaded callback;
        int number = 0;
    };
    bool _isLoading = false, _isOutdated = false;
    Page _next; // to ask for after an outdated answer: an operation has one callback at a time
    std::vector<ZorvLeaderboardPlayerData> _players;
};
