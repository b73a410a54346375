/*
 * Appends the rows of each loaded page to one list, with a single call under way at a time. A
 * reset during a call marks its answer as outdated, and a page asked for meanwhile waits until
 * that answer arrives.
 */
#include "backend/social/ZorvLeaderboard.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"

void ZorvLeaderboard::LoadLeaderboard(DServerApi::delegateLoaded callback, int page)
{
    const DServerApi& call = *GameData::serverApi().StatsLeaderboard();
    if (_isOutdated) {
        _next = {std::move(callback), page};
        return;
    }
    if (_isLoading) {
        if (callback) callback(call, CALL_ERROR_CALL_IN_PROGRESS);
        return;
    }
    _isLoading = true;
    call.Call(
        [this, callback](const DServerApi& item, int error) {
            _isLoading = false;
            if (std::exchange(_isOutdated, false)) {
                // Both flags are down by now, so the waiting page really is sent instead of being
                // put aside again. Number 0 means that nobody waits, as pages start at 1.
                if (const Page next = std::exchange(_next, {}); next.number)
                    LoadLeaderboard(next.callback, next.number);
                return;
            }
            if (error == SUCCESS && item.ContainsKey("results"))
                for (const Json& row : item.GetList("results"))
                    if (_players.size() < MaxEntries) _players.emplace_back(row);
            if (callback) callback(item, error);
        },
        Json::List{page, EntriesPerPage});
}

void ZorvLeaderboard::Reset()
{
    _players.clear();
    // Without a running call no answer would ever clear the flag, and later loads would wait for
    // good.
    _isOutdated = _isLoading;
    _next = {};
}
