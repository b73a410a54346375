#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Tween.h"

// Lets the animation on the same element play again and again, at moments of its own choice: a glint on a gem.
class StoreGemGlintFX final : public Component {
public:
    void GlintPlayed();

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void Enabled() override { GlintPlayed(); }

private:
    float minWait = 2, maxWait = 8;
    Fresh<Tween> _loopTween;
};
