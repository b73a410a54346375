#pragma once
#include "engine/Image.h"

class DAvatar;

// A still picture of an avatar, in the player's colour.
class AvatarThumbnailAsset : public CanvasComponent {
public:
    AvatarThumbnailAsset();
    AvatarThumbnailAsset(const AvatarThumbnailAsset& original);
    ~AvatarThumbnailAsset();

    void SetPicture(const Texture& picture, const Texture& mask); // what a template sets once

    void Initialize(const DAvatar* avatar, const glm::vec4& color);
    const DAvatar* Data() const { return _data; }
    void SetGreyscale(bool grey) { Graphic().SetGrey(grey ? 1 : 0); }
    Image& Graphic() const { return *Self().Get<Image>(); }

private:
    const DAvatar* _data = nullptr;
    Ref<const Texture> _graphicMask;
    std::unique_ptr<Material> _material; // this picture's own
};
