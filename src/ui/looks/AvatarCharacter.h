#pragma once
#include "engine/scene/Tween.h"
#include "ui/looks/AvatarSkeleton.h"
#include <vector>

// An avatar's figure without a frame. It goes down and the next one comes up when the avatar is swapped.
class AvatarCharacter : public UIComponent {
public:
    using AnimationType = AvatarSkeleton::AnimationType;
    using Callback = AvatarSkeleton::Callback;

    // A swap always comes up with a "popup". None shows nobody.
    virtual void Initialize(const DAvatar* data, AnimationType animation, const glm::vec4& color, bool isSwap = false);
    // Answers when it has gone, at once without an avatar. Who comes up meanwhile stays.
    virtual void PopdownAndUnload(Callback onComplete = nullptr);
    virtual void Unload();

    void SetColor(const glm::vec4& color);
    void SetColor(const DPlayerColor& color);
    void SetFlipped(bool flipped);

    AvatarSkeleton* SkeletonView() const { return _skeletonView.Get(); }
    const DAvatar* Data() const { return _data; }

    void Read(const LayoutNode& settings) override;

private:
    void Popdown();
    void OnPoppedDown();
    void AnswerGone();
    void Show(AnimationType animation);

    float _baseScale = 42;
    Ref<Object> _skeletonContainer;
    Ref<AvatarSkeleton> _skeletonView;
    Fresh<const DAvatar*> _data;
    glm::vec4 _color{1};
    Fresh<bool> _isLeaving; // nobody follows
    Fresh<std::vector<Callback>> _onGone;
    Fresh<Tween> _popdown;
};
