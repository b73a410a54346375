#pragma once
#include "assets/MaskedPicture.h"

class DAvatar;

// A still picture of an avatar, in the player's colour.
class AvatarThumbnailAsset : public MaskedPicture {
public:
    void Initialize(const DAvatar* avatar, const glm::vec4& color)
    {
        _data = avatar;
        SetColor(color);
    }
    const DAvatar* Data() const { return _data; }

private:
    const DAvatar* _data = nullptr;
};
