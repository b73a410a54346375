/*
 * Shows a frame's picture and tints the part its mask marks. The material for this is made only
 * when a colour is first set.
 */
#include "assets/FrameAsset.h"
#include "assets/ColorMask.h"

FrameAsset::FrameAsset() = default;
FrameAsset::~FrameAsset() = default;

// Copies share picture and mask but not the material, so tinting one leaves the other alone.
FrameAsset::FrameAsset(const FrameAsset& original)
    : CanvasComponent(original), _data(original._data), _picture(original._picture), _graphicMask(original._graphicMask)
{
}

void FrameAsset::SetPicture(std::shared_ptr<Texture> picture, std::shared_ptr<Texture> mask)
{
    _picture = std::move(picture);
    _graphicMask = std::move(mask);
    Graphic().SetTexture(_picture.get());
}

void FrameAsset::SetColor(const glm::vec4& color)
{
    if (!_graphicMask) return;
    if (!_material) _material = ColorMask::NewMaterial(*_graphicMask);
    ColorMask::SetColor(*_material, color);
    Graphic().SetMaterial(_material.get());
}
