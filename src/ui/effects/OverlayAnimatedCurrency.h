#pragma once
#include "engine/scene/Tween.h"
#include "ui/elements/PartFinder.h"

class Image;

// One of the gems or coins that fly in a shower. They spin, each from another moment on.
class OverlayAnimatedCurrency final : public PartFinder {
public:
    Fresh<Tween> Sequence; // its flight

    void SetAlpha(float alpha);
    Tween FadeIn();
    Tween FadeOut(bool setInactiveOnComplete);
    void KillAnimation(); // it stays where it is

    void Enabled() override;

private:
    Image& Picture() const;
};
