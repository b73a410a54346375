/*
 * Turns vectors by angles, replaces components that aren't finite, and converts between spherical
 * and Cartesian coordinates. Callers pass degrees, and the conversion to radians happens inside.
 */
#include "core/values/VectorUtil.h"
#include <cmath>

namespace {
constexpr float toRadians = 0.017453292f, toDegrees = 57.29578f;

float Safe(float value)
{
    return std::isfinite(value) ? value : 0;
}
} // namespace

// With y pointing up this turns counterclockwise: (1, 0) by 90 degrees becomes about (0, 1).
glm::vec2 VectorUtil::Rotate(const glm::vec2& v, float degrees)
{
    float angle = degrees * toRadians;
    return {v.x * std::cos(angle) - v.y * std::sin(angle), v.x * std::sin(angle) + v.y * std::cos(angle)};
}

glm::vec2 VectorUtil::SafeVector(const glm::vec2& v)
{
    return {Safe(v.x), Safe(v.y)};
}

glm::vec3 VectorUtil::SafeVector(const glm::vec3& v)
{
    return {Safe(v.x), Safe(v.y), Safe(v.z)};
}

glm::vec3 VectorUtil::Spherical(float radius, float theta, float phi)
{
    theta *= toRadians, phi *= toRadians;
    // Radius of the circle at this height: for radius 2 it is 2 at theta 90 and 0 at theta 0.
    float ring = std::sin(theta) * radius;
    return {ring * std::cos(phi), std::cos(theta) * radius, -(ring * std::sin(phi))};
}

void VectorUtil::InverseSpherical(const glm::vec3& point, float& radius, float& theta, float& phi)
{
    radius = glm::length(point);
    theta = std::acos(point.y / radius) * toDegrees;
    phi = std::atan(-point.z / point.x) * toDegrees;
}
