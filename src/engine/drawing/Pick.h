#pragma once
#include "engine/base/Ray.h"
#include <array>
#include <cstdint>

class PickShape;

// Finds the shapes of the board: what lies under the pointer, or beside it.
class Pick {
public:
    struct Hit {
        PickShape* shape = nullptr;
        float distance = 0;
        glm::vec3 point{0};
    };
    class Hits { // the nearest first, at most 20
    public:
        const Hit* begin() const { return _hits.data(); }
        const Hit* end() const { return _hits.data() + _count; }
        int size() const { return _count; }
        const Hit& operator[](int place) const { return _hits.at(place); }

    private:
        friend class Pick;
        void Add(const Hit& hit);
        std::array<Hit, 20> _hits;
        int _count = 0;
    };

    // Layers: a bit for each LayerNumber.
    static Hits Ray(const struct Ray& ray, uint32_t layers = ~0u);
    // All that reach into the sphere, by the distance to their bounds; the point is the nearest of those.
    static Hits Near(const glm::vec3& point, float radius, uint32_t layers = ~0u);

private:
    friend class PickShape;
    static void Add(PickShape& shape);
    static void Remove(PickShape& shape);
};
