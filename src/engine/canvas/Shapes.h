#pragma once
#include "engine/drawing/Mesh.h"
#include <memory>

// Meshes of simple bodies, around the origin unless told otherwise, with texture positions.
namespace Shapes {
// Lies flat and looks up.
std::unique_ptr<Mesh> Plane(const glm::vec2& size);
// Its six sides lie beside each other in the texture: right, left, top, bottom, back, front (z grows away).
std::unique_ptr<Mesh> RoundedBox(const glm::vec3& size, float radius, int steps = 6);
} // namespace Shapes
