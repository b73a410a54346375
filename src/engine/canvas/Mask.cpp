/*
 * Decides whether a point lies within the mask, and has the canvas redrawn whenever the mask is
 * switched on or off.
 */
#include "engine/canvas/Mask.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/LayoutNode.h"

bool Mask::IsHitAt(glm::vec2 point) const
{
    // A mask in graphic form whose element has no graphic falls back to the rectangle.
    Graphic* graphic = _form == Form::Graphic ? Place().FirstGraphic() : nullptr;
    return graphic ? graphic->IsHitAt(point) : Place().Inside().Contains(point);
}

void Mask::Read(const LayoutNode& settings)
{
    settings.Read("form", _form, {{"rectangle", Form::Rectangle}, {"graphic", Form::Graphic}});
    settings.Read("shows-graphic", _showsGraphic);
}

void Mask::Enabled()
{
    Canvas::Redraw();
}

void Mask::Disabled()
{
    Canvas::Redraw();
}
