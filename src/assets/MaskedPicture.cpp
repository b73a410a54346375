/*
 * Shows a texture through the component's Image and tints it by material once a colour is set.
 * SetPicture must precede the first SetColor, which binds the mask.
 */
#include "assets/MaskedPicture.h"
#include "engine/base/Color.h"

MaskedPicture::MaskedPicture() = default;
MaskedPicture::~MaskedPicture() = default;

// The material isn't copied, so the copy makes its own at its first SetColor and recolouring one
// leaves the other alone.
MaskedPicture::MaskedPicture(const MaskedPicture& original)
    : CanvasComponent(original), _picture(original._picture), _mask(original._mask)
{
}

void MaskedPicture::SetPicture(std::shared_ptr<Texture> picture, std::shared_ptr<Texture> mask)
{
    _picture = std::move(picture);
    _mask = std::move(mask);
    Graphic().SetTexture(_picture.get());
}

void MaskedPicture::SetColor(const glm::vec4& color)
{
    if (!_mask) return;
    if (!_material) {
        _material = std::make_unique<Material>("Zorv/UI/Avatar");
        _material->SetTexture("_Mask", _mask.get());
    }
    SetPlayerColor(*_material, color);
    Graphic().SetMaterial(_material.get());
}

void MaskedPicture::SetPlayerColor(MaterialValues& material, const glm::vec4& color)
{
    const glm::vec3 hsv = Color::ToHsv(color);
    material.SetFloat("_Hue", hsv.x);
    material.SetFloat("_Sat", hsv.y);
    material.SetFloat("_Val", hsv.z);
}
