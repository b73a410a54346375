#pragma once
#include "engine/scene/Tween.h"
#include "ui/screens/BaseScreen.h"

class Graphic;
class RaySpinner;

// What lies behind every menu: a slow flight over a board out of focus, tinted, and rays of light that other screens
// move and hide.
class BackgroundScreen final : public BaseScreen {
public:
    enum class SpinnerScale { Normal = 0, Large = 1 };

    BackgroundScreen() : BaseScreen(eState::background, false) {}

    void ToggleGlow(bool value); // at once
    void AnimatePopin();
    void SetDefaultBackgroundColor(double duration); // the classic map's
    void SetBackgroundColor(const glm::vec4& color, double duration);
    const glm::vec4& BackgroundColor() const;
    void SetSpinnerScale(SpinnerScale scale);
    void SetSpinnerPosition(glm::vec2 position);
    void SetSpinnerAlpha(float alpha);

    void Init() override;

private:
    Ref<Graphic> backgroundImage; // lies thinly over the board
    Ref<RaySpinner> spinner;
    Tween backgroundColorTween;
};
