#pragma once
#include "engine/canvas/Rectangle.h"

// Scales and names along the tree of objects.
class TransformUtil {
public:
    static glm::vec3 GetGlobalScale(const Object* object); // its own times all parents'; 1 for none
    // The same up to the canvas that it stands on. A level whose scale has a component within the threshold of 0 is
    // passed over, unless the threshold is 0.
    static glm::vec3 GetGlobalUIScale(const Object* object, float minAbsThreshold);
    static void SetOffsetMinX(Rectangle& rectangle, float x); // of its lower left corner
    // The names from the top, or from below the root, down to the object, joined by "/".
    static std::string GetPath(const Object& object, const Object* root = nullptr);
    // Follows direct children by name; the object itself for an empty path. Missing ones are made, or give none.
    static Object* GetChild(Object& object, std::string_view path, bool createIfMissing = false);
    static void Reset(Object* object); // to the world's origin, unturned, unscaled in its parent
};
