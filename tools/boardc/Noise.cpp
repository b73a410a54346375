/*
 * Gives repeatable smooth random heights by hashing the whole-number grid corners around a point
 * and blending them, and sums finer and lower layers of the same.
 */
#include "Noise.h"
#include <cmath>
#include <cstdint>

static double Height(int64_t x, int64_t y, unsigned seed)
{
    uint64_t hash = uint64_t(x) * 0x9E3779B97F4A7C15u ^ uint64_t(y) * 0xC2B2AE3D27D4EB4Fu ^ seed * 0x165667B19E3779F9u;
    hash = (hash ^ (hash >> 30)) * 0xBF58476D1CE4E5B9u;
    hash = (hash ^ (hash >> 27)) * 0x94D049BB133111EBu;
    // The top 53 bits over 2^52 span 0 to just under 2, so the result runs from -1 to just under
    // 1.
    return double((hash ^ (hash >> 31)) >> 11) / double(1ull << 52) - 1;
}

double Noise::At(glm::dvec2 point, unsigned seed)
{
    const glm::dvec2 low = glm::floor(point), t = point - low;
    // The slope of this blend is zero at 0 and 1, so neighbouring cells join without a crease.
    const glm::dvec2 s = t * t * t * (t * (t * 6.0 - 15.0) + 10.0);
    const auto x = int64_t(low.x), y = int64_t(low.y);
    return std::lerp(std::lerp(Height(x, y, seed), Height(x + 1, y, seed), s.x),
                     std::lerp(Height(x, y + 1, seed), Height(x + 1, y + 1, seed), s.x), s.y);
}

double Noise::Layers(glm::dvec2 point, int layers, unsigned seed)
{
    double sum = 0, weight = 1, weights = 0;
    for (int i = 0; i < layers; i++, weight /= 2, point *= 2.03) {
        sum += At(point, seed + i) * weight;
        weights += weight;
    }
    return sum / weights;
}
