#pragma once
#include "engine/scene/Tween.h"
#include "ui/screens/OverlayModule.h"

// The darkness behind the account's dialogs. It stays from one step to the next.
class OverlayAccountBackground final : public OverlayModule {
public:
    void Init() override;
    bool StartsHidden() const override { return false; }
    void FadeIn() { Fade(0.8f, 0.5); }
    void FadeOut() { Fade(0, 0.25); }

private:
    void Fade(float alpha, double seconds);

    Ref<Graphic> _background;
    Tween _fade;
};
