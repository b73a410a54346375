/*
 * Keeps a list of shapes and tests them one by one, by layer and bounds before the triangles. Hits
 * sorts what is found by distance. The list holds bare addresses, so a shape has to be removed
 * before it is destroyed.
 */
#include "engine/drawing/Pick.h"
#include "engine/drawing/PickShape.h"
#include "engine/scene/Object.h"
#include <algorithm>

namespace {
std::vector<PickShape*> shapes;

bool IsOn(const PickShape& shape, uint32_t layers)
{
    return shape.IsEnabledInTree() && (layers >> shape.Self().LayerIndex() & 1);
}
} // namespace

void Pick::Hits::Add(const Hit& hit)
{
    // Once full, a hit as far as the last or farther is dropped, and a nearer one pushes the last
    // out. Equal distances stay in the order found.
    if (_count == int(_hits.size()) && hit.distance >= _hits.back().distance) return;
    int place = std::min(_count, int(_hits.size()) - 1);
    for (; place > 0 && _hits[place - 1].distance > hit.distance; --place) _hits[place] = _hits[place - 1];
    _hits[place] = hit;
    _count = std::min(_count + 1, int(_hits.size()));
}

Pick::Hits Pick::Ray(const struct Ray& ray, uint32_t layers)
{
    Hits hits;
    for (PickShape* shape : shapes) {
        if (!IsOn(*shape, layers) || !shape->GetBounds().IsMetBy(ray)) continue;
        if (auto distance = shape->Meet(ray)) hits.Add({shape, *distance, ray.At(*distance)});
    }
    return hits;
}

Pick::Hits Pick::Near(const glm::vec3& point, float radius, uint32_t layers)
{
    Hits hits;
    for (PickShape* shape : shapes) {
        if (!IsOn(*shape, layers) || !shape->IsNear(point, radius)) continue;
        // A point inside the bounds is its own nearest, at distance 0.
        glm::vec3 nearest = glm::clamp(point, shape->GetBounds().low, shape->GetBounds().high);
        hits.Add({shape, glm::distance(point, nearest), nearest});
    }
    return hits;
}

void Pick::Add(PickShape& shape)
{
    shapes.push_back(&shape);
}

void Pick::Remove(PickShape& shape)
{
    std::erase(shapes, &shape);
}
