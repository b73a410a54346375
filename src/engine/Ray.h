/*
 * Tests a ray against a box by the distances at which it enters and leaves the box's three pairs
 * of sides.
 */
#pragma once
#include "engine/Bounds.h"
#include <algorithm>
#include <limits>

// A straight line from a point on; its direction has length 1.
struct Ray {
    glm::vec3 origin{0};
    glm::vec3 direction{0, 0, 1};

    glm::vec3 At(float distance) const { return origin + direction * distance; }
    bool Meets(const Bounds& box, float before = std::numeric_limits<float>::infinity()) const;
};

inline bool Ray::Meets(const Bounds& box, float before) const
{
    glm::vec3 way = glm::mix(direction, glm::vec3(1e-30f), glm::equal(direction, glm::vec3(0))); // 0 / 0 would miss edges
    glm::vec3 toLow = (box.low - origin) / way, toHigh = (box.high - origin) / way;
    glm::vec3 in = glm::min(toLow, toHigh), out = glm::max(toLow, toHigh);
    // Entering at 2, 3 and 1 and leaving at 5, 6 and 4 is a hit, as 3 <= 4. The 0 rules out boxes
    // behind the origin, but not one around it.
    return std::max({in.x, in.y, in.z, 0.0f}) <= std::min({out.x, out.y, out.z, before});
}
