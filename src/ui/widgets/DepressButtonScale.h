#pragma once
#include "ui/focus/HoverButton.h"

// A button that shrinks a little and darkens while it is pressed, and grows a little and brightens under the pointer.
class DepressButtonScale : public HoverButton {
public:
    void Created() override;
    void Disabled() override;
    void Step() override;

private:
    static constexpr float pressScale = 0.95f, hoverScale = 1.03f, smoothTime = 0.03f;
    void ShowScale(const glm::vec3& scale);

    Fresh<glm::vec3> _initialScale, _scaleVelocity;
    Fresh<bool> _isMoved; // it isn't at rest
};
