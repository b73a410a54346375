#include "Noise.h"
#include <array>
#include <cmath>
#include <cstdint>

// A slope at each whole point, in one of sixteen directions.
static double Slope(int64_t x, int64_t y, unsigned seed, glm::dvec2 away)
{
    static const auto directions = [] {
        std::array<glm::dvec2, 16> list;
        for (size_t i = 0; i < list.size(); i++) list[i] = {std::cos(M_PI * double(i) / 8), std::sin(M_PI * double(i) / 8)};
        return list;
    }();
    uint64_t hash = uint64_t(x) * 0x9E3779B97F4A7C15u + uint64_t(y) * 0xC2B2AE3D27D4EB4Fu + seed * 0x165667B19E3779F9u;
    hash = (hash ^ (hash >> 30)) * 0xBF58476D1CE4E5B9u;
    hash = (hash ^ (hash >> 27)) * 0x94D049BB133111EBu;
    return glm::dot(directions[hash >> 60], away);
}

double Noise::At(glm::dvec2 point, unsigned seed)
{
    const glm::dvec2 low = glm::floor(point), t = point - low;
    const glm::dvec2 s = t * t * t * (t * (t * 6.0 - 15.0) + 10.0);
    const auto x = int64_t(low.x), y = int64_t(low.y);
    return 1.5 * std::lerp(std::lerp(Slope(x, y, seed, t), Slope(x + 1, y, seed, t - glm::dvec2(1, 0)), s.x),
                           std::lerp(Slope(x, y + 1, seed, t - glm::dvec2(0, 1)), Slope(x + 1, y + 1, seed, t - 1.0), s.x), s.y);
}

double Noise::Layers(glm::dvec2 point, int layers, unsigned seed)
{
    double sum = 0, weight = 1, weights = 0;
    for (int i = 0; i < layers; i++, weight /= 2) {
        sum += At(point, seed + i) * weight;
        weights += weight;
        point = glm::dvec2(1.6 * point.x + 1.2 * point.y, 1.6 * point.y - 1.2 * point.x); // twice as fine, and turned
    }
    return sum / weights;
}
