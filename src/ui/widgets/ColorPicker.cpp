/*
 * Keeps no colour of its own: the three sliders hold it, and it is converted on the way in and
 * out.
 */
#include "ui/widgets/ColorPicker.h"
#include "engine/base/Color.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/Slider.h"

glm::vec4 ColorPicker::Color() const
{
    return Color::FromHsv({_hue->Value(), _saturation->Value(), _brightness->Value()});
}

void ColorPicker::SetColor(const glm::vec4& color)
{
    // Only three parts come out of this, so the given alpha isn't kept.
    const glm::vec3 hsv = Color::ToHsv(color);
    _hue->SetValue(hsv.x);
    _saturation->SetValue(hsv.y);
    _brightness->SetValue(hsv.z);
}

void ColorPicker::Read(const LayoutNode& settings)
{
    settings.Link("hue", _hue);
    settings.Link("saturation", _saturation);
    settings.Link("brightness", _brightness);
}
