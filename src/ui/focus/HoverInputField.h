#pragma once
#include "engine/controls/TextField.h"
#include "ui/focus/HoverControl.h"

// A text field that takes part in the focus of its screen.
class HoverInputField final : public HoverControl<TextField> {
public:
    void OnSelect(const SelectEvent& event) override;

protected:
    void SetUpHover(HoverSelectable& hover) override { hover.scaleHover = 1.05f; }
};
