#pragma once
#include "engine/controls/Slider.h"
#include "ui/focus/HoverSelectable.h"
#include <memory>

// A slider that takes part in the focus of its screen.
class HoverSlider : public Slider {
public:
    HoverSlider() = default;
    HoverSlider(const HoverSlider& original) : Slider(original) {}
    HoverSelectable& hover();

    void Created() override;
    void OnSelect(const SelectEvent& event) override;
    void OnDeselect() override;

private:
    std::unique_ptr<HoverSelectable> _hover;
    EventToken _changed;
};
