#pragma once
#include "engine/controls/Toggle.h"
#include "ui/focus/HoverControl.h"

// A toggle that takes part in the focus of its screen.
class HoverToggle : public HoverControl<Toggle> {
public:
    void OnClick(const PointerEvent& event) override;
    void OnSubmit() override;
};
