#pragma once
#include "engine/controls/Button.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

// A button that takes part in the focus of its screen.
class HoverButton : public Button {
public:
    HoverButton() = default;
    HoverButton(const HoverButton& original)
        : Button(original), _focusScale(original._focusScale) {} // with a focus record of its own

    HoverSelectable& hover();
    Rectangle& rectTransform() const { return Place(); }
    Event<bool> onHovered; // it got or lost the focus

    void Read(const LayoutNode& settings) override;
    void Created() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    std::unique_ptr<HoverSelectable> _hover;
    float _focusScale = 1.18f; // large buttons need less
};
