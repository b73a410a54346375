/*
 * Draws an element's rectangle in a shape style and tells which points hit it. The style is given
 * directly or copied from the style sheet by name, so changing the corner here leaves the sheet
 * alone. The pressed depth goes to the brush along with it and also moves the contents.
 */
#include "engine/canvas/Shape.h"
#include "engine/base/Log.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/Style.h"
#include <algorithm>

void Shape::SetStyle(const ShapeStyle& style)
{
    if (style == _style) return;
    _style = style;
    LookChanged();
}

void Shape::SetStyle(std::string_view name)
{
    if (const ShapeStyle* style = ::Style::Shape(name))
        SetStyle(*style);
    else
        Log::Warning("There is no shape " + std::string(name), &Self());
}

void Shape::SetPressed(float depth)
{
    if (depth == _pressed) return;
    _pressed = depth;
    if (_style.footHeight > 0) LookChanged();
}

// Up by half the foot that the body stands on, and down with it.
glm::vec2 Shape::ContentShift() const
{
    // A foot of 10 lifts the contents by 5 at rest and lowers them by 3 when fully pressed.
    return {0, _style.footHeight * (0.5f - _pressed * 0.8f)};
}

bool Shape::IsHitAt(glm::vec2 point) const
{
    Rect inside = Place().Inside();
    if (!inside.Contains(point)) return false;
    float corner = std::min(_style.corner, std::min(inside.Width(), inside.Height()) * 0.5f);
    // How far the point lies past the centre of the corner's circle. In a square of 100 with
    // corner 20, a point 45 right and 45 up from the middle gives 15 and 15, about 21 long, and
    // misses.
    glm::vec2 beyond = glm::max(glm::abs(point - inside.Center()) - inside.Size() * 0.5f + corner, 0.0f);
    bool isLeft = point.x < inside.Center().x, isLow = point.y < inside.Center().y;
    bool isRound = _style.isRound[isLeft ? (isLow ? 0 : 1) : (isLow ? 3 : 2)];
    return !isRound || glm::length(beyond) <= corner;
}

void Shape::Draw(Brush& brush)
{
    brush.Shape(Place().Inside(), _style, _color * _tint, _pressed);
}

void Shape::Read(const LayoutNode& settings)
{
    Graphic::Read(settings);
    std::string name;
    if (settings.Read("shape", name)) {
        const ShapeStyle* style = ::Style::Shape(name);
        if (!style) settings.Fail("there is no shape " + name + " in the style sheet");
        _style = *style;
    }
    // Read last, so it overrides the corner of the named shape.
    settings.Read("corner", _style.corner);
}
