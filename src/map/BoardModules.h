#pragma once
#include "engine/base/Ref.h"

class GameCamera;
class GameInput;
class GameMap;
class GameUnits;
class MapScreen;

// Where the parts of the board in play find each other and the screen that hosts them. Each part enters itself in Init.
class BoardModules {
public:
    static Ref<GameCamera> camera;
    static Ref<GameMap> map;
    static Ref<GameInput> input;
    static Ref<GameUnits> units;

    static void RefreshMap(); // it shows at once what has changed, not with the next frame

    static MapScreen& Screen(); // does nothing while no screen is set
    static void SetScreen(MapScreen* screen);
};
