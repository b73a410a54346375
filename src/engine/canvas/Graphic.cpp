/*
 * Reports changes of a graphic to drawing and layout. A new look only raises the count of canvas
 * changes; what can alter the wished size also tells the rectangle that its contents changed.
 * Equal colours, shares and marks return early, since a redraw records all canvases of the screen
 * anew.
 */
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/LayoutNode.h"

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

void Graphic::SetGrey(float share)
{
    if (share == _grey) return;
    _grey = share;
    LookChanged();
}

void Graphic::SetFaded(float share)
{
    if (share == _faded) return;
    _faded = share;
    LookChanged();
}

void Graphic::SetMarked(bool marked)
{
    if (marked == _isMarked) return;
    _isMarked = marked;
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
    // Read after the colour, so a separate alpha replaces the one set with it.
    settings.Read("alpha", _color.a);
    settings.Read("grey", _grey);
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
