/*
 * Keeps an axis-aligned box as two opposite corners that grow with each Add. The inverted infinite
 * corners of a new box are what let Add work without a special first case. Ray tests and
 * transforms build on the same two corners.
 */
#pragma once
#include "engine/base/Ray.h"
#include <algorithm>
#include <glm/glm.hpp>
#include <limits>

// The smallest upright box around something; empty until it holds a point.
struct Bounds {
    glm::vec3 low{std::numeric_limits<float>::infinity()};
    glm::vec3 high{-std::numeric_limits<float>::infinity()};

    // Add moves all three axes together, so x alone tells. Centre and Size mean nothing before
    // this is false.
    bool IsEmpty() const { return low.x > high.x; }
    glm::vec3 Centre() const { return (low + high) * 0.5f; }
    glm::vec3 Size() const { return high - low; }
    void Add(const glm::vec3& point)
    {
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    void Add(const Bounds& other)
    {
        low = glm::min(low, other.low);
        high = glm::max(high, other.high);
    }
    float DistanceTo(const glm::vec3& point) const { return glm::distance(point, glm::clamp(point, low, high)); }
    bool IsMetBy(const Ray& ray, float before = std::numeric_limits<float>::infinity()) const;
    Bounds Transformed(const glm::mat4& place) const; // around all of its corners
};

inline bool Bounds::IsMetBy(const Ray& ray, float before) const
{
    constexpr float edge = 1e-4f; // a ray along a side counts
    // A zero component would give 0/0, a NaN, for an origin exactly on a widened side; a tiny
    // number gives huge distances of the right sign instead.
    glm::vec3 way = glm::mix(ray.direction, glm::vec3(1e-30f), glm::equal(ray.direction, glm::vec3(0)));
    glm::vec3 toLow = (low - edge - ray.origin) / way, toHigh = (high + edge - ray.origin) / way;
    glm::vec3 in = glm::min(toLow, toHigh), out = glm::max(toLow, toHigh);
    // The ray is inside the box from its last entry to its first exit. The 0 drops boxes behind
    // the origin; before counts in lengths of ray.direction.
    return std::max({in.x, in.y, in.z, 0.0f}) <= std::min({out.x, out.y, out.z, before});
}

inline Bounds Bounds::Transformed(const glm::mat4& place) const
{
    // Infinite corners would turn into NaN in the sums below.
    if (IsEmpty()) return {};
    glm::vec3 centre(place * glm::vec4(Centre(), 1));
    glm::vec3 half = Size() * 0.5f;
    // Absolute columns add up the furthest reach on each axis: a half size of 1 by 1 turned by 45
    // degrees reaches 0.71 + 0.71 = 1.41.
    glm::vec3 reach = glm::abs(glm::vec3(place[0])) * half.x + glm::abs(glm::vec3(place[1])) * half.y +
                      glm::abs(glm::vec3(place[2])) * half.z;
    return {centre - reach, centre + reach};
}
