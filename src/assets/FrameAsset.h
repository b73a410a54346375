#pragma once
#include "engine/Image.h"

class DFrame;

// The border around an avatar. What its mask says of it takes the player's colour.
class FrameAsset : public CanvasComponent {
public:
    FrameAsset();
    FrameAsset(const FrameAsset& original);
    ~FrameAsset();

    void SetPicture(const Texture& picture, const Texture* mask); // what a template sets once

    void Initialize(const DFrame* frame) { _data = frame; }
    const DFrame* Data() const { return _data; }
    void SetColor(const glm::vec4& color); // nothing without a mask
    void SetGreyscale(bool grey) { Graphic().SetGrey(grey ? 1 : 0); }
    Image& Graphic() const { return *Self().Get<Image>(); }

private:
    const DFrame* _data = nullptr;
    Ref<const Texture> _graphicMask;
    std::unique_ptr<Material> _material; // this frame's own
};
