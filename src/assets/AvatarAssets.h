#pragma once
#include "engine/canvas/SkeletonData.h"
#include "engine/scene/Asset.h"

// What an avatar's figure is made of. It is at the address that is the avatar's id.
class AvatarAssets : public Referable {
public:
    explicit AvatarAssets(std::unique_ptr<SkeletonData> skeleton) : _skeletonData(std::move(skeleton)) {}

    const SkeletonData& GetSkeletonData() const { return *_skeletonData; }
    const Texture& MainTexture() const { return _skeletonData->MainTexture(); }
    const Texture& MaskTexture() const { return _skeletonData->MaskTexture(); }

private:
    std::unique_ptr<SkeletonData> _skeletonData;
};
