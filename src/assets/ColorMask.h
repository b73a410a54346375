#pragma once
#include "engine/Material.h"
#include <memory>

// Pictures that take a player's colour where a mask is white, as light or dark as they were drawn.
namespace ColorMask {
std::unique_ptr<Material> NewMaterial(const Texture& mask);
void SetColor(Material& material, const glm::vec4& color);
} // namespace ColorMask
