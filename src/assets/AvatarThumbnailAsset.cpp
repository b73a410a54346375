/*
 * Shows an avatar's picture and tints it through a mask. SetPicture comes first, since Initialize
 * needs the mask to build the material; without a mask it only remembers the avatar and the
 * picture stays as drawn.
 */
#include "assets/AvatarThumbnailAsset.h"
#include "assets/ColorMask.h"

AvatarThumbnailAsset::AvatarThumbnailAsset() = default;
AvatarThumbnailAsset::~AvatarThumbnailAsset() = default;

// Shares the textures but not the material: a copy makes its own at its first Initialize, so
// tinting it leaves the original's colour alone.
AvatarThumbnailAsset::AvatarThumbnailAsset(const AvatarThumbnailAsset& original)
    : CanvasComponent(original), _data(original._data), _picture(original._picture), _graphicMask(original._graphicMask)
{
}

void AvatarThumbnailAsset::SetPicture(std::shared_ptr<Texture> picture, std::shared_ptr<Texture> mask)
{
    _picture = std::move(picture);
    _graphicMask = std::move(mask);
    Graphic().SetTexture(_picture.get());
}

void AvatarThumbnailAsset::Initialize(const DAvatar* avatar, const glm::vec4& color)
{
    _data = avatar;
    if (!_graphicMask) return;
    if (!_material) _material = ColorMask::NewMaterial(*_graphicMask);
    ColorMask::SetColor(*_material, color);
    Graphic().SetMaterial(_material.get());
}
