#pragma once
#include <glm/glm.hpp>

// A half-line from a point, such as the view through a pixel.
struct Ray {
    glm::vec3 origin{0}, direction{0, 0, 1}; // of length 1
    glm::vec3 At(float distance) const { return origin + direction * distance; }
};
