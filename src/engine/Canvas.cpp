/*
 * Keeps the enabled canvases in one list, sorted by their order, and fits those of screen mode to
 * the window. Init hooks this into the loop: canvases are fitted in the input phase, rectangles
 * laid out in the layout phase, and the drawing answers the event of Graphics. A canvas joins the
 * list when it is enabled and leaves it when disabled.
 */
#include "engine/Canvas.h"
#include "engine/CanvasDrawing.h"
#include "engine/EngineComponents.h"
#include "engine/EventSystem.h"
#include "engine/Graphics.h"
#include "engine/LayoutNode.h"
#include "engine/Loop.h"
#include "engine/Window.h"
#include <algorithm>

namespace {
std::vector<Canvas*>& Active()
{
    // The list is never destroyed, so a canvas that goes at program exit can still leave it.
    static auto& active = *new std::vector<Canvas*>;
    return active;
}
} // namespace

const std::vector<Canvas*>& Canvas::All()
{
    return Active();
}

void Canvas::Init()
{
    static bool isJoined = false;
    // Later calls do nothing; joining twice would fit, lay out and draw everything twice a frame.
    if (isJoined) return;
    isJoined = true;
    RegisterEngineComponents();
    Input::Init();
    EventSystem::Init();
    Loop::Join(Phase::Input, FitAll);
    Loop::Join(Phase::Layout, Rectangle::LayoutAll);
    static CanvasDrawing drawing;
    static EventToken draws = Graphics::DrawingInterface().Add([](Painter& painter) { drawing.Draw(painter); });
}

float Canvas::ScreenPixelsPerUnit()
{
    return float(Window::Size().y) / UnitsHigh;
}

Rect Canvas::SafeArea()
{
    return {glm::vec2(0), Window::Size()};
}

void Canvas::FitAll()
{
    for (std::size_t i = 0; i < Active().size(); ++i) Active()[i]->FitToWindow(); // listeners may add canvases
}

void Canvas::FitToWindow()
{
    if (_mode != Mode::Screen || _window == Window::Size()) return;
    _window = Window::Size();
    glm::vec2 window(_window);
    // The height is always UnitsHigh units: a window twice as many pixels high gets scale 2, and
    // its width in units is half its pixels.
    float pixels = window.y / UnitsHigh;
    Rectangle& place = Place();
    place.SetAnchors(glm::vec2(0.5f));
    place.SetPivot(glm::vec2(0.5f));
    place.SetFitted(false, false);
    place.SetSizeDifference(window / pixels);
    Self().SetLocalPosition({window * 0.5f, 0});
    Self().SetLocalScale(glm::vec3(pixels));
    SizeChanged.Raise();
}

float Canvas::PixelsPerUnit() const
{
    return ScreenPixelsPerUnit();
}

void Canvas::SetMode(Mode mode)
{
    _mode = mode;
    // Forgetting the window's size gets FitToWindow past its check for an unchanged window.
    _window = {};
    if (IsEnabledInTree()) FitToWindow();
    Redraw();
}

void Canvas::SetOrder(int order)
{
    _order = order;
    // Stable, so of canvases with equal order the one enabled later stays behind in the list.
    std::stable_sort(Active().begin(), Active().end(), [](Canvas* a, Canvas* b) { return a->_order < b->_order; });
    Redraw();
}

void Canvas::Read(const LayoutNode& settings)
{
    // Sets the fields without sorting or fitting; Enabled does both.
    settings.Read("mode", _mode, {{"screen", Mode::Screen}, {"world", Mode::World}, {"nested", Mode::Nested}});
    settings.Read("order", _order);
}

void Canvas::Enabled()
{
    Active().push_back(this);
    SetOrder(_order);
    FitToWindow();
}

void Canvas::Disabled()
{
    std::erase(Active(), this);
    Redraw();
}
