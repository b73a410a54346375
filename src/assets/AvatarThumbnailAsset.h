#pragma once
#include "engine/Image.h"
#include "engine/Material.h"
#include <memory>

class DAvatar;

// A still picture of an avatar, in the player's colour.
class AvatarThumbnailAsset : public CanvasComponent {
public:
    AvatarThumbnailAsset();
    AvatarThumbnailAsset(const AvatarThumbnailAsset& original);
    ~AvatarThumbnailAsset();

    void SetPicture(std::shared_ptr<Texture> picture, std::shared_ptr<Texture> mask); // what a template sets once

    void Initialize(const DAvatar* avatar, const glm::vec4& color);
    const DAvatar* Data() const { return _data; }
    void SetGreyscale(bool grey) { Graphic().SetGrey(grey ? 1 : 0); }
    Image& Graphic() const { return *Self().Get<Image>(); }

private:
    const DAvatar* _data = nullptr;
    std::shared_ptr<Texture> _picture, _graphicMask;
    std::unique_ptr<Material> _material; // this picture's own
};
