#include "map/MapComponents.h"
#include "engine/canvas/Layout.h"
#include "map/BoardAsset.h"
#include "map/BoardLabels.h"
#include "map/GameMapCard.h"

void RegisterMapComponents()
{
    RegisterBoardReader();
    Layout::Register<BoardLabels>("BoardLabels");
    Layout::Register<GameMapCard>("GameMapCard");
    Layout::Register<GameMapPuck>("GameMapPuck");
}
