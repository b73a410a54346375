#pragma once
#include "engine/Image.h"
#include "engine/Material.h"
#include <memory>

class DFrame;

// The border around an avatar. What its mask says of it takes the player's colour.
class FrameAsset : public CanvasComponent {
public:
    FrameAsset();
    FrameAsset(const FrameAsset& original);
    ~FrameAsset();

    void SetPicture(std::shared_ptr<Texture> picture, std::shared_ptr<Texture> mask); // what a template sets once

    void Initialize(const DFrame* frame) { _data = frame; }
    const DFrame* Data() const { return _data; }
    void SetColor(const glm::vec4& color); // nothing without a mask
    void SetGreyscale(bool grey) { Graphic().SetGrey(grey ? 1 : 0); }
    Image& Graphic() const { return *Self().Get<Image>(); }

private:
    const DFrame* _data = nullptr;
    std::shared_ptr<Texture> _picture, _graphicMask;
    std::unique_ptr<Material> _material; // this frame's own
};
