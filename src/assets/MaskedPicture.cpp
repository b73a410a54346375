#include "assets/MaskedPicture.h"
#include "data/DAvatar.h"

MaskedPicture::MaskedPicture() = default;
MaskedPicture::~MaskedPicture() = default;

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
    DAvatar::SetAvatarColor(*_material, color);
    Graphic().SetMaterial(_material.get());
}
