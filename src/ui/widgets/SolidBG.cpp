/*
 * Copies the picker's colour to the first graphic in each step, but sets it only when it differs.
 */
#include "ui/widgets/SolidBG.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/widgets/ColorPicker.h"

void SolidBG::Read(const LayoutNode& settings)
{
    settings.Link("picker", _picker);
}

void SolidBG::Step()
{
    Graphic& ground = *Place().FirstGraphic();
    const glm::vec4 color = _picker->Color();
    if (ground.Color() != color) ground.SetColor(color);
}
