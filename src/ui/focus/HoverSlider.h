#pragma once
#include "engine/controls/Slider.h"
#include "ui/focus/HoverControl.h"

// A slider that takes part in the focus of its screen.
class HoverSlider : public HoverControl<Slider> {
public:
    void Created() override;

private:
    EventToken _changed;
};
