#pragma once
#include "engine/scene/Object.h"

class GameObjectUtil {
public:
    template <class T> static T& GetOrAdd(Object& object)
    {
        T* component = object.Get<T>();
        return component ? *component : object.Add<T>();
    }

    // Of the object and everything below it, inactive ones included.
    static void SetLayerRecursively(Object& object, int layerNumber) { object.SetLayerBelow(layerNumber); }
};
