#include "assets/AvatarThumbnailAsset.h"
#include "assets/ColorMask.h"

AvatarThumbnailAsset::AvatarThumbnailAsset() = default;
AvatarThumbnailAsset::~AvatarThumbnailAsset() = default;

AvatarThumbnailAsset::AvatarThumbnailAsset(const AvatarThumbnailAsset& original)
    : CanvasComponent(original), _data(original._data), _graphicMask(original._graphicMask)
{
}

void AvatarThumbnailAsset::SetPicture(const Texture& picture, const Texture& mask)
{
    Graphic().SetTexture(&picture);
    _graphicMask = mask;
}

void AvatarThumbnailAsset::Initialize(const DAvatar* avatar, const glm::vec4& color)
{
    _data = avatar;
    if (!_graphicMask) return;
    if (!_material) _material = ColorMask::NewMaterial(*_graphicMask);
    ColorMask::SetColor(*_material, color);
    Graphic().SetMaterial(_material.get());
}
