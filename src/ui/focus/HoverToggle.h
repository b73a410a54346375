#pragma once
#include "engine/controls/Toggle.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

// A toggle that takes part in the focus of its screen.
class HoverToggle : public Toggle {
public:
    HoverToggle() = default;
    HoverToggle(const HoverToggle& original) : Toggle(original) {}

    HoverSelectable& hover();

    void Created() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;

private:
    std::unique_ptr<HoverSelectable> _hover;
};
