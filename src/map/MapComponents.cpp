#include "map/MapComponents.h"
#include "engine/canvas/Layout.h"
#include "map/BoardAsset.h"
#include "map/BoardLabels.h"

void RegisterMapComponents()
{
    RegisterBoardReader();
    Layout::Register<BoardLabels>("BoardLabels");
    Layout::Register<GameMapPuck>("GameMapPuck");
}
