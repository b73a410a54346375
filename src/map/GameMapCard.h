#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class Graphic;

// The mark over a territory whose card the player holds, with a bonus sign when the land is the player's own.
class GameMapCard final : public UIComponent {
public:
    void AnimateIn(bool isOwner, bool shouldAnimate);
    void AnimateOut(bool shouldAnimate);

    void Read(const LayoutNode& settings) override;

private:
    void Stop();
    Ref<Graphic> _background, _bonus;
    Tween _backgroundTween, _bonusTween;
};
