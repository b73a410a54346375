#pragma once
#include "ui/focus/HoverButton.h"

// A button whose face stands above its place and goes down onto it while it is pressed.
class DepressButton : public HoverButton {
public:
    virtual void Depress(bool down);

    void Created() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

private:
    Tween _depressTween;
    Fresh<glm::vec2> _initialAnchor;
};
