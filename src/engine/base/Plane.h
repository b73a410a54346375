#pragma once
#include "engine/base/Ray.h"
#include <cmath>
#include <optional>

// An endless plane: all points whose share along the normal is the offset.
struct Plane {
    glm::vec3 normal{0, 1, 0};
    float offset = 0;

    static Plane Through(const glm::vec3& point, const glm::vec3& normal)
    {
        glm::vec3 unit = glm::normalize(normal);
        return {unit, glm::dot(unit, point)};
    }
    // How far along the ray the plane is met; none when it lies behind or alongside.
    std::optional<float> Hit(const Ray& ray) const
    {
        float approach = glm::dot(normal, ray.direction);
        if (std::abs(approach) < 1e-6f) return {};
        float distance = (offset - glm::dot(normal, ray.origin)) / approach;
        return distance >= 0 ? std::optional(distance) : std::nullopt;
    }
};
