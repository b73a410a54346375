/*
 * Plane geometry on points, segments and closed rings, with no state kept between calls.
 */
#include "Lines.h"
#include <algorithm>
#include <array>
#include <cmath>

bool IsInside(const Ring& ring, glm::dvec2 point)
{
    bool isInside = false;
    // An edge crossed to the right of the point flips the answer, so an odd number of crossings
    // means inside. Requiring ends on different sides of point.y also keeps the divisor from being
    // 0.
    for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++)
        if ((ring[i].y > point.y) != (ring[j].y > point.y) &&
            point.x < ring[j].x + (point.y - ring[j].y) * (ring[i].x - ring[j].x) / (ring[i].y - ring[j].y))
            isInside = !isInside;
    return isInside;
}

glm::dvec2 Turn(double angle)
{
    return {std::cos(angle), std::sin(angle)};
}

double GetShare(glm::dvec2 point, glm::dvec2 from, glm::dvec2 to)
{
    const glm::dvec2 way = to - from;
    // When both ends are the same point, the floor of 1e-9 gives share 0 instead of dividing by
    // zero.
    return std::clamp(glm::dot(point - from, way) / std::max(1e-9, glm::dot(way, way)), 0.0, 1.0);
}

double GetDistance(glm::dvec2 point, glm::dvec2 from, glm::dvec2 to)
{
    return glm::distance(point, from + (to - from) * GetShare(point, from, to));
}

Ring GetBoat(glm::dvec2 stern, glm::dvec2 bow, double width)
{
    // How far along, and how wide there.
    constexpr std::array<glm::dvec2, 7> shape{
        {{0, 0.62}, {0.15, 0.88}, {0.4, 1}, {0.6, 0.97}, {0.78, 0.74}, {0.91, 0.40}, {1, 0.04}}};
    const glm::dvec2 along = bow - stern, side = glm::normalize(glm::dvec2(-along.y, along.x)) * width / 2.0;
    Ring ring;
    // The right side runs from stern to bow, then the left one back, which closes the ring.
    for (glm::dvec2 part : shape) ring.push_back(stern + along * part.x - side * part.y);
    for (size_t i = shape.size(); i-- > 0;) ring.push_back(stern + along * shape[i].x + side * shape[i].y);
    return ring;
}
