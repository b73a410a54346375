/*
 * Holds what visible components share, colour, tint and pointer use, and passes changes on. A
 * changed look only needs a redraw; a changed wish also makes the layout look at the contents
 * again.
 */
#include "engine/Graphic.h"
#include "engine/Canvas.h"
#include "engine/LayoutNode.h"

void Graphic::SetColor(const glm::vec4& color)
{
    if (color == _color) return;
    _color = color;
    LookChanged();
}

void Graphic::SetTint(const glm::vec4& tint)
{
    if (tint == _tint) return;
    _tint = tint;
    LookChanged();
}

void Graphic::SetTakesPointer(bool takes)
{
    _takesPointer = takes;
    LookChanged();
}

void Graphic::LookChanged()
{
    Canvas::Redraw();
}

void Graphic::WishChanged()
{
    Canvas::Redraw();
    Place().ContentsChanged();
}

void Graphic::Read(const LayoutNode& settings)
{
    settings.ReadColor("color", _color);
    // Read after the colour, so that a separate alpha replaces the colour's own.
    settings.Read("alpha", _color.a);
    settings.Read("takes-pointer", _takesPointer);
}

void Graphic::Enabled()
{
    WishChanged();
}

void Graphic::Disabled()
{
    WishChanged();
}
