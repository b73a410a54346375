/*
 * Gathers the visible games and sorts them by group, then by index within the group. GetGames and
 * Compare both rank by GroupOf, so they agree on the order.
 */
#include "screens/setup/MapPackOrderComparer.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include <algorithm>

std::vector<const DGame*> MapPackOrderComparer::GetGames(eGameSetupType type)
{
    struct Entry {
        int group, index;
        const DGame* game;
    };
    std::vector<Entry> found;
    const auto add = [&found](const DGame& game) { found.push_back({GroupOf(game), game.Index(), &game}); };
    if (type == eGameSetupType::localSingle || type == eGameSetupType::localScenario)
        for (const DScenario* scenario : GameData::scenario())
            if (scenario->IsVisible()) add(*scenario);
    for (const DCustom* game : GameData::custom())
        if (game->IsVisible() && game->IsMapAvailable()) add(*game);

    std::ranges::sort(found, {}, [](const Entry& entry) { return std::pair(entry.group, entry.index); });
    std::vector<const DGame*> games;
    for (const Entry& entry : found) games.push_back(entry.game);
    return games;
}

int MapPackOrderComparer::Compare(const DGame* x, const DGame* y)
{
    if (x == y) return 0;
    // Owned with index 7 against OnSale with index 1 gives 2 - 4 = -2, so the owned one comes
    // first; the index counts only within a group.
    const int groups = GroupOf(*x) - GroupOf(*y);
    return groups ? groups : x->Index() - y->Index();
}

int MapPackOrderComparer::GroupOf(const DGame& game)
{
    // The order of these values is the order of the list.
    enum { Scenario, Free, Owned, OwnedReward, OnSale, ForSale, Reward };
    if (game.IsScenario()) return Scenario;
    // Tested before ownership, so a free game stays in this group even if it is owned.
    if (game.IsFree()) return Free;
    if (game.IsOwned()) return game.map->IsReward() ? OwnedReward : Owned;
    const auto item = game.map->GetStoreItem();
    if (item && DataHost::Get().HasActiveSale(*item)) return OnSale;
    return game.map->IsReward() ? Reward : ForSale;
}
