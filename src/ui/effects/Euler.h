#pragma once
#include <glm/glm.hpp>

class Object;

// An object's rotation in degrees around x, y and z, in its parent or in the world.
class Euler {
public:
    static glm::vec3 Of(const Object& object, bool isLocal);
    static void Set(Object& object, const glm::vec3& degrees, bool isLocal);
};
