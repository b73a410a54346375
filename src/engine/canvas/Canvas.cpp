/*
 * Keeps the list of enabled canvases, sorted by their order, and fits those of the screen to the
 * window. Init joins this work to the frame: FitAll in the input phase, the layout of rectangles
 * in the layout phase, and the drawing of the screen when Graphics draws its interface. Changes of
 * mode, order or the list raise one shared count through Redraw, and CanvasDrawing compares it
 * with the count that it drew last.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Animation.h"
#include "engine/canvas/CanvasDrawing.h"
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/canvas/SkeletonData.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Library.h"
#include "engine/scene/Loop.h"
#include <algorithm>

namespace {
std::vector<Canvas*>& Active()
{
    static auto& active = *new std::vector<Canvas*>;
    return active;
}

CanvasDrawing& ScreenDrawing()
{
    static auto& drawing = *new CanvasDrawing;
    return drawing;
}
} // namespace

const std::vector<Canvas*>& Canvas::All()
{
    return Active();
}

void Canvas::Init()
{
    Library::Open<Animation>("animations");
    Library::Open<SkeletonData>("skeletons");
    // A further call opens the libraries again but stops here, or the readers, phases and drawing
    // would be added a second time.
    static bool isJoined = false;
    if (isJoined) return;
    isJoined = true;
    // The file is loaded in the reader itself; the function that it returns only hands over the
    // finished object.
    AssetStore::AddReader<Animation>(".xml", [](const std::string& file) -> AssetStore::Finish {
        return [animation = std::make_shared<Animation>(Animation::Load(file))] { return animation; };
    });
    AssetStore::AddReader<SkeletonData>(".xml", [](const std::string& file) -> AssetStore::Finish {
        return [skeleton = std::shared_ptr<SkeletonData>(SkeletonData::Load(file))] { return skeleton; };
    });
    Loop::Join(Phase::Input, FitAll);
    Loop::Join(Phase::Layout, Rectangle::LayoutAll);
    static EventToken draws = Graphics::DrawingInterface().Add([](Painter& painter) { ScreenDrawing().Draw(painter); });
}

bool Canvas::IsFinal()
{
    return ScreenDrawing().IsFinal();
}

float Canvas::ScreenPixelsPerUnit()
{
    return float(Window::Size().y) / unitsHigh;
}

glm::vec2 Canvas::UnitsAt(glm::vec2 pixel)
{
    return (pixel - glm::vec2(Window::Size()) * 0.5f) / ScreenPixelsPerUnit();
}

void Canvas::FitAll()
{
    for (std::size_t i = 0; i < Active().size(); ++i) Active()[i]->FitToWindow(); // listeners may add canvases
}

void Canvas::FitToWindow()
{
    // A _window of zero means not fitted yet, which is how SetMode forces a new fit.
    if (_mode != Mode::Screen || _window == Window::Size()) return;
    _window = Window::Size();
    glm::vec2 window(_window);
    // In a window of 1280 x 720 a unit is 720 / 1080 = 0.667 pixels, so the canvas becomes 1920 x
    // 1080 units, scaled by 0.667, with its middle at pixel 640, 360.
    float pixels = window.y / unitsHigh;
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
    if (_mode != Mode::World || !_camera) return ScreenPixelsPerUnit();
    auto corners = Place().Corners();
    return glm::distance(glm::vec2(_camera->ToPixel(corners[0])), glm::vec2(_camera->ToPixel(corners[1]))) /
           Place().Height();
}

void Canvas::SetMode(Mode mode)
{
    _mode = mode;
    _window = {};
    if (IsEnabledInTree()) {
        FitToWindow();
        ShowInWorld();
    }
    Redraw();
}

void Canvas::SetOrder(int order)
{
    _order = order;
    // Stable, so that canvases of equal order stay as they were enabled, the latest on top.
    std::stable_sort(Active().begin(), Active().end(), [](Canvas* a, Canvas* b) { return a->_order < b->_order; });
    Redraw();
}

void Canvas::Read(const LayoutNode& settings)
{
    settings.Read("mode", _mode, {{"screen", Mode::Screen}, {"world", Mode::World}, {"nested", Mode::Nested}});
    settings.Read("order", _order);
}

void Canvas::Enabled()
{
    // This must come before FitToWindow, which would stretch a canvas that stands on another one
    // to the whole window.
    if (_mode == Mode::Screen && Place().Above() && Place().Above()->NearestCanvas()) _mode = Mode::Nested;
    Active().push_back(this);
    SetOrder(_order);
    FitToWindow();
    ShowInWorld();
}

void Canvas::ShowInWorld()
{
    // The renderer stays when the mode changes later; its Draw looks at the mode itself.
    if (_mode == Mode::World && !Self().Get<CanvasRenderer>()) Self().Add<CanvasRenderer>();
}

void Canvas::Disabled()
{
    std::erase(Active(), this);
    Redraw();
}
