#pragma once
#include "ui/elements/UIComponent.h"

class Slider;

// Picks a colour by its hue, saturation and brightness.
class ColorPicker final : public UIComponent {
public:
    glm::vec4 Color() const;
    void SetColor(const glm::vec4& color);

    void Read(const LayoutNode& settings) override;

private:
    Ref<Slider> _hue, _saturation, _brightness;
};
