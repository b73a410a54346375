#include "Lines.h"
#include <algorithm>

bool IsInside(const Ring& ring, glm::dvec2 point)
{
    bool isInside = false;
    for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++)
        if ((ring[i].y > point.y) != (ring[j].y > point.y) &&
            point.x < ring[j].x + (point.y - ring[j].y) * (ring[i].x - ring[j].x) / (ring[i].y - ring[j].y))
            isInside = !isInside;
    return isInside;
}

double GetShare(glm::dvec2 point, glm::dvec2 from, glm::dvec2 to)
{
    const glm::dvec2 way = to - from;
    return std::clamp(glm::dot(point - from, way) / std::max(1e-9, glm::dot(way, way)), 0.0, 1.0);
}

double GetDistance(glm::dvec2 point, glm::dvec2 from, glm::dvec2 to)
{
    return glm::distance(point, from + (to - from) * GetShare(point, from, to));
}
