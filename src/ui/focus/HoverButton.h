#pragma once
#include "engine/controls/Button.h"
#include "ui/focus/HoverControl.h"

// A button that takes part in the focus of its screen.
class HoverButton : public HoverControl<Button> {
public:
    Rectangle& rectTransform() const { return Place(); }
    Event<bool> onHovered; // it got or lost the focus

    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;
};
