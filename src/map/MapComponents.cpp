#include "map/MapComponents.h"
#include "engine/canvas/Layout.h"
#include "map/BoardAsset.h"
#include "map/BoardLabels.h"
#include "map/GameMap.h"
#include "map/GameMapCard.h"
#include "map/GameUnits.h"

void RegisterMapComponents()
{
    RegisterBoardReader();
    Layout::Register<BoardLabels>("BoardLabels");
    Layout::Register<GameMap>("GameMap");
    Layout::Register<GameMapCard>("GameMapCard");
    Layout::Register<GameMapPuck>("GameMapPuck");
    Layout::Register<GameUnits>("GameUnits");
}
