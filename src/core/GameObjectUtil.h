#pragma once
#include "engine/Object.h"

class GameObjectUtil {
public:
    // Of the object and everything below it, inactive ones included.
    static void SetLayerRecursively(Object& object, int layerNumber) { object.SetLayerBelow(layerNumber); }
};
