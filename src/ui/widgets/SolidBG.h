#pragma once
#include "ui/elements/UIComponent.h"

class ColorPicker;

// A ground in the colour that is picked.
class SolidBG final : public UIComponent {
public:
    void Read(const LayoutNode& settings) override;
    void Step() override;

private:
    Ref<ColorPicker> _picker;
};
