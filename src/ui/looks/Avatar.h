/*
 * Keeps the figure, the background and the two frame copies of one portrait and passes changes of
 * colour, tint and opacity on to them.
 */
#pragma once
#include "assets/AvatarData.h"
#include "assets/FrameAsset.h"
#include "assets/ZorvAddressableHandle.h"
#include "ui/looks/AvatarSkeleton.h"

// A player's portrait: the moving figure before the player's colour, in the player's frame.
class Avatar : public UIComponent {
public:
    using AnimationType = AvatarSkeleton::AnimationType;

    virtual void Initialize(const AvatarData& data, AnimationType animation = AnimationType::idle);
    virtual void Unload();
    // Both overloads below end in this one, so a subclass that overrides it gets their colours,
    // too.
    virtual void SetColor(const glm::vec4& color);
    void SetColor(const DPlayerColor& color);
    void SetColor(GamePlayerColor color);

    void LoadFrame(const DFrame* frame); // none leaves the portrait without one
    void UnloadFrame();
    void SetAlphaClip(float value);
    void SetAvatarTint(const glm::vec4& color);
    void SetAlpha(float alpha); // of the figure
    void SetFlipped(bool flipped);

    // True as soon as Initialize is called, not when loading ends, and false again after Unload.
    bool Initialized() const { return _initialized; }
    AvatarSkeleton* SkeletonView() const { return _skeletonView.Get(); }
    const AvatarData& Data() const { return _data; }

    void Read(const LayoutNode& settings) override;

private:
    void ShowFrame(FrameAsset& frame);
    Object& AddFrame(FrameAsset& frame, Object& container);

    // Multiplied by the avatar's own scale. At 300 units for 55, a 42 gives a figure of about 229
    // units.
    float _baseScale = 42;
    Ref<Graphic> _background;
    Ref<Object> _skeletonContainer, _frameContainer, _frameFrontContainer;
    Ref<AvatarSkeleton> _skeletonView;
    Ref<Graphic> _frameDefault, _frameFrontDefault; // seen until a frame is loaded
    AvatarData _data;
    Fresh<bool> _initialized;
    glm::vec4 _color{1};
    // LoadFrame compares this address to see whether the frame changes at all.
    Fresh<const DFrame*> _frameData;
    ZorvAddressableHandle<FrameAsset> _frameHandle;
    Ref<FrameAsset> _frameAsset, _frameFrontAsset;
};
