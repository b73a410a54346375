#pragma once
#include "engine/drawing/Mesh.h"
#include <memory>
#include <span>

// Meshes of simple bodies, around the origin unless told otherwise, with texture positions.
namespace Shapes {
// Lies flat and looks up.
std::unique_ptr<Mesh> Plane(const glm::vec2& size);
// A line of points (distance from the y axis, height), turned around that axis; from the bottom up. Sharp where two
// points are the same.
std::unique_ptr<Mesh> Turned(std::span<const glm::vec2> line, int steps = 48);
// Its six sides lie beside each other in the texture: right, left, top, bottom, back, front (z grows away).
std::unique_ptr<Mesh> RoundedBox(const glm::vec3& size, float radius, int steps = 6);
} // namespace Shapes
