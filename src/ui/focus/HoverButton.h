#pragma once
#include "engine/controls/Button.h"
#include "ui/focus/HoverControl.h"

// A button that takes part in the focus of its screen.
class HoverButton : public HoverControl<Button> {
public:
    Rectangle& rectTransform() const { return Place(); }
    Event<bool> onHovered; // it got or lost the focus

    void Read(const LayoutNode& settings) override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

protected:
    void SetUpHover(HoverSelectable& hover) override { hover.scaleHover = _focusScale; }

private:
    float _focusScale = 1.18f; // large buttons need less
};
