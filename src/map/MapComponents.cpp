#include "map/MapComponents.h"
#include "engine/canvas/Layout.h"
#include "map/BoardAsset.h"
#include "map/BoardLabels.h"
#include "map/GameMap.h"
#include "map/GameMapCard.h"
#include "map/GameUnits.h"
#include "map/MapThemeInfo.h"

void RegisterMapComponents()
{
    RegisterBoardReader();
    RegisterMapThemeReader();
    Layout::Register<BoardLabels>("BoardLabels");
    Layout::Register<GameMap>("GameMap");
    Layout::Register<GameUnits>("GameUnits");
    Layout::Register<GameMapCard>("GameMapCard");
    Layout::Register<GameMapPuck>("GameMapPuck");
}
