#include "assets/FrameAsset.h"
#include "assets/ColorMask.h"

FrameAsset::FrameAsset() = default;
FrameAsset::~FrameAsset() = default;

FrameAsset::FrameAsset(const FrameAsset& original)
    : CanvasComponent(original), _data(original._data), _graphicMask(original._graphicMask)
{
}

void FrameAsset::SetPicture(const Texture& picture, const Texture* mask)
{
    Graphic().SetTexture(&picture);
    _graphicMask = mask;
}

void FrameAsset::SetColor(const glm::vec4& color)
{
    if (!_graphicMask) return;
    if (!_material) _material = ColorMask::NewMaterial(*_graphicMask);
    ColorMask::SetColor(*_material, color);
    Graphic().SetMaterial(_material.get());
}
