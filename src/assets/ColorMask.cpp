/*
 * Builds the material that tints a masked picture and sets its colour. The colour goes to the
 * shader as hue, saturation and value, each in a property of its own.
 */
#include "assets/ColorMask.h"
#include "engine/Color.h"

std::unique_ptr<Material> ColorMask::NewMaterial(const Texture& mask)
{
    auto material = std::make_unique<Material>("Zorv/UI/Avatar");
    material->SetTexture("_Mask", &mask);
    return material;
}

void ColorMask::SetColor(Material& material, const glm::vec4& color)
{
    const glm::vec3 hsv = Color::ToHsv(color);
    material.SetFloat("_Hue", hsv.x);
    material.SetFloat("_Sat", hsv.y);
    material.SetFloat("_Val", hsv.z);
}
