/*
 * Keeps the shared references to the board's parts and the current screen, with a plain MapScreen
 * standing in while none is set.
 */
#include "map/BoardModules.h"
#include "map/GameCamera.h"
#include "map/GameInput.h"
#include "map/GameMap.h"
#include "map/GameUnits.h"
#include "map/MapScreen.h"

Ref<GameCamera> BoardModules::camera;
Ref<GameMap> BoardModules::map;
Ref<GameInput> BoardModules::input;
Ref<GameUnits> BoardModules::units;

static MapScreen* registered = nullptr;

void BoardModules::RefreshMap()
{
    if (map) map->OnUpdateState();
}

MapScreen& BoardModules::Screen()
{
    static MapScreen silent;
    return registered ? *registered : silent;
}

void BoardModules::SetScreen(MapScreen* screen)
{
    // Only the pointer is kept, so a screen must be unset before it is destroyed.
    registered = screen;
}
