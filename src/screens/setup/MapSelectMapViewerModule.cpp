/*
 * Puts a list of games on the viewer's cards, the current one and the next. UpdateData takes the
 * list, and ValidateMapIndex then wraps the indices, fills both cards and hands the next one to
 * the screen, so UpdateData has to come first.
 */
#include "screens/setup/MapSelectMapViewerModule.h"
#include "data/DScenario.h"
#include "data/GameData.h"
#include "screens/setup/MapSelectMapViewerItem.h"
#include "screens/setup/MapSelectScreen.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/Ticker.h"

void MapSelectMapViewerModule::UpdateData(const std::vector<const DGame*>& games)
{
    _games = games;
    itemsCount = int(games.size());
    mapTicker->Init(1, itemsCount, 1);
}

const DGame* MapSelectMapViewerModule::GetGame(int index) const
{
    return index >= 0 && index < itemsCount ? _games[index] : nullptr;
}

MapViewerBaseItem* MapSelectMapViewerModule::InstantiateMap(MapViewerBaseItem& original)
{
    return original.Self().Clone(original.Self().Parent()).Get<MapViewerBaseItem>();
}

void MapSelectMapViewerModule::Reset(int index)
{
    MapViewerBaseModule::Reset(GetGame(index) ? index : 0);
}

// Beyond an end the list goes on at the other.
void MapSelectMapViewerModule::ValidateMapIndex(int& index, bool)
{
    // With 5 games an index of 5 becomes 0 and -1 becomes 4. Without games 0 stays 0, and Load has
    // to fall back.
    for (int* one : {&index, &currentMapIndex}) {
        if (*one >= itemsCount) *one = 0;
        if (*one < 0) *one = itemsCount - 1;
    }
    Load(*CurrentMap(), currentMapIndex, false);
    Load(*NextMap(), index, true);
    UIManager::settingsMap()->SetActiveMap(*NextMap());
}

void MapSelectMapViewerModule::Load(MapViewerBaseItem& card, int index, bool current) const
{
    const DGame* game = GetGame(index);
    // An empty list still fills the card, with the custom classic game.
    if (!game) game = GameData::custom().custom_classic();
    auto& item = static_cast<MapSelectMapViewerItem&>(card);
    if (const auto* scenario = dynamic_cast<const DScenario*>(game))
        item.SetScenarioInfo(scenario, current);
    else
        item.SetMapInfo(game->map, current);
}
