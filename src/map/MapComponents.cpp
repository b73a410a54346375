/*
 * Registers the asset readers first, then each component class under the name by which layouts
 * call it. The strings are the link to the layouts, so changing one breaks the layouts that use
 * it.
 */
#include "map/MapComponents.h"
#include "engine/canvas/Layout.h"
#include "map/BoardAsset.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameMapCard.h"
#include "map/GameUnits.h"
#include "map/HoverButtonGameMap.h"
#include "map/MapThemeInfo.h"

void RegisterMapComponents()
{
    RegisterBoardReader();
    RegisterMapThemeReader();
    Layout::Register<GameCamera>("GameCamera");
    Layout::Register<GameInput>("GameInput");
    Layout::Register<GameMap>("GameMap");
    Layout::Register<HoverButtonGameMap>("HoverButtonGameMap");
    Layout::Register<GameUnits>("GameUnits");
    Layout::Register<GameMapCard>("GameMapCard");
    Layout::Register<GameMapPuck>("GameMapPuck");
}
