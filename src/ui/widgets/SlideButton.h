#pragma once
#include "ui/focus/HoverButton.h"

// A button that tells when the pointer comes and goes.
class SlideButton final : public HoverButton {
public:
    Event<bool> onSlide;

    void OnPointerEnter(const PointerEvent& event) override
    {
        HoverButton::OnPointerEnter(event);
        onSlide.Raise(true);
    }
    void OnPointerExit(const PointerEvent& event) override
    {
        HoverButton::OnPointerExit(event);
        onSlide.Raise(false);
    }
};
