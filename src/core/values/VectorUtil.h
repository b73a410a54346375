#pragma once
#include <glm/glm.hpp>

// Vectors with their components in another order, offsets between points, and spheres. "O" is a component of 0.
class VectorUtil {
public:
    static glm::vec2 YX(const glm::vec2& v) { return {v.y, v.x}; }
    static glm::vec2 XZ(const glm::vec3& v) { return {v.x, v.z}; }
    static glm::vec3 XOY(const glm::vec2& v) { return {v.x, 0, v.y}; }
    static glm::vec3 XYO(const glm::vec2& v) { return {v.x, v.y, 0}; }
    static glm::vec3 YXZ(const glm::vec3& v) { return {v.y, v.x, v.z}; }
    static glm::vec3 YZX(const glm::vec3& v) { return {v.y, v.z, v.x}; }
    static glm::vec3 XZY(const glm::vec3& v) { return {v.x, v.z, v.y}; }
    static glm::vec3 ZYX(const glm::vec3& v) { return {v.z, v.y, v.x}; }
    static glm::vec3 ZXY(const glm::vec3& v) { return {v.z, v.x, v.y}; }
    static glm::vec3 XOZ(const glm::vec3& v) { return {v.x, 0, v.z}; }
    static glm::vec3 X_Y(const glm::vec2& v, float y) { return {v.x, y, v.y}; }
    static glm::vec2 WithY(const glm::vec2& v, float y) { return {v.x, y}; }
    static glm::vec3 WithY(const glm::vec3& v, float y) { return {v.x, y, v.z}; }

    static glm::vec2 Relative(const glm::vec2& from, const glm::vec2& to) { return to - from; }
    static glm::vec3 Relative(const glm::vec3& from, const glm::vec3& to) { return to - from; }
    static glm::vec2 Rotate(const glm::vec2& v, float degrees);
    static glm::vec2 SafeVector(const glm::vec2& v); // 0 for what is no finite number
    static glm::vec3 SafeVector(const glm::vec3& v);

    // Theta is measured from the y axis, phi around it; both in degrees.
    static glm::vec3 Spherical(float radius, float theta, float phi);
    static void InverseSpherical(const glm::vec3& point, float& radius, float& theta, float& phi); // phi within ±90
};
