#pragma once
#include "engine/Object.h"

// Scales and names along the tree of objects.
class TransformUtil {
public:
    static glm::vec3 GetGlobalScale(const Object* object); // its own times all parents'; 1 for none
    // The names from the top, or from below the root, down to the object, joined by "/".
    static std::string GetPath(const Object& object, const Object* root = nullptr);
    // Follows direct children by name; the object itself for an empty path. Missing ones are made, or give none.
    static Object* GetChild(Object& object, std::string_view path, bool createIfMissing = false);
    static void Reset(Object* object); // to the world's origin, unturned, unscaled in its parent
};
