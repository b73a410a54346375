#pragma once
#include "ui/focus/HoverToggle.h"

// A toggle with a part that goes down while it is pressed.
class DepressToggle : public HoverToggle {
public:
    void Read(const LayoutNode& settings) override;
    void Created() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;

private:
    void Depress(const glm::vec2& to);

    Ref<Graphic> _depressTarget;
    Tween _depressTween;
    Fresh<glm::vec2> _initialAnchor;
};
