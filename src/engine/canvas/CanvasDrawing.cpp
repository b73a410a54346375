/*
 * Records canvases into a brush as batches of quads and plays these to a painter. For the screen
 * the last record is played again until the shared change count moves, some seconds pass or the
 * brush isn't whole; a single canvas given with its density is recorded at each call. DrawElement
 * walks down the objects and hands on alpha, grey, shift, clip and mask level by value, so that a
 * branch can't change them for its siblings.
 */
#include "engine/canvas/CanvasDrawing.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Mask.h"
#include "engine/drawing/Window.h"
#include <cmath>

namespace {
constexpr double lookAgain = 5; // seconds: sprites that nobody asks for lose their place
constexpr float unseen = 1.0f / 512;
constexpr float fadedAlpha = 0.5f, fadedGrey = 0.85f; // of what can't be used

// Farther from what can be seen than anything reaches that is drawn on an element. What is nearer is drawn all the
// same, so that its letters and sprites are there when it comes into view.
bool IsFarOutside(const Rect& inside, const glm::mat4& toWindow, const Painter::Clip& clip)
{
    const glm::vec2 window(Window::Size()), half = inside.Size() * 0.5f;
    const glm::vec2 middle(toWindow * glm::vec4(inside.Center(), 0, 1));
    // Half the size of the turned and scaled rectangle along each window axis, widened by a window
    // height. With a window 720 high and a clip from 0, an element 100 pixels wide with its middle
    // at x = -800 reaches 50 + 720 = 770, so it ends at -30 and is left out.
    const glm::vec2 reach =
        glm::abs(glm::vec2(toWindow[0])) * half.x + glm::abs(glm::vec2(toWindow[1])) * half.y + window.y;
    const glm::vec2 low(clip.left, clip.bottom), high = glm::min(window, glm::vec2(clip.right, clip.top));
    return glm::any(glm::lessThan(middle + reach, low)) || glm::any(glm::greaterThan(middle - reach, high));
}
} // namespace

void CanvasDrawing::Draw(Painter& painter)
{
    // The count starts at 1 and _drawn at 0, so the first call records.
    if (_drawn != Canvas::Changes() || Clock::Unscaled() >= _nextLook || !_brush.IsWhole()) {
        _drawn = Canvas::Changes();
        _nextLook = Clock::Unscaled() + lookAgain;
        _isOnScreen = true;
        int filling = GlyphAtlas::Now().Filling();
        // Quads recorded before the atlas began anew would show the wrong glyphs. Two rounds are
        // the limit, so that an atlas which begins anew each time can't hold up the frame.
        for (int round = 0; round < 2; ++round) { // again if the glyphs began anew meanwhile
            _brush.Clear();
            for (const Canvas* canvas : Canvas::All())
                if (canvas->GetMode() != Canvas::Mode::World && canvas->IsEnabledInTree())
                    Record(*canvas, glm::mat4(1));
            if (GlyphAtlas::Now().Filling() == filling) break;
            filling = GlyphAtlas::Now().Filling();
        }
        _brush.End();
        // Makes the comparison above fail in the next frame, so that it records again without
        // raising the count that all drawings share.
        if (_brush._asksAgain) --_drawn;
    }
    Play(painter);
}

void CanvasDrawing::Draw(Painter& painter, const Canvas& canvas, float pixelsPerUnit)
{
    _isOnScreen = false;
    _brush.Clear();
    _brush._density = pixelsPerUnit;
    // Takes the canvas's own place in the world out again: vertices are in its units, and the
    // painter's matrix brings them to the view.
    Record(canvas, glm::inverse(canvas.Self().ToWorld()));
    _brush.End();
    Play(painter);
}

void CanvasDrawing::Record(const Canvas& canvas, const glm::mat4& toCanvas)
{
    _toCanvas = toCanvas;
    Above above;
    // The walk starts at the canvas and doesn't pass the groups above it, so their alpha is
    // fetched here. Its own group follows in DrawElement.
    if (canvas.Self().Parent()) above.alpha = Group::AlphaAt(*canvas.Self().Parent());
    DrawElement(canvas.Self(), above, true);
}

void CanvasDrawing::DrawElement(const Object& object, Above above, bool isStart)
{
    Rectangle* place = object.OwnRectangle();
    Mask* mask = nullptr;
    if (place) {
        // Without isStart the canvas being recorded would already return at its own root.
        if (!isStart && place->OwnCanvas() && place->OwnCanvas()->IsEnabled()) return; // it has its own turn
        if (Group* group = place->OwnGroup(); group && group->IsEnabled())
            above.alpha = group->Alpha() * (group->IgnoresAbove() ? 1 : above.alpha);
        if (above.alpha < unseen) return;
        mask = place->OwnMask();
        if (mask && !mask->IsEnabled()) mask = nullptr;
        if (!mask || mask->ShowsGraphic()) DrawGraphics(*place, above);
    }
    // A mask in the form of its graphic works through the stencil, another one by narrowing the
    // clip. The clip is in window pixels, so it is narrowed just for the screen.
    bool isShaped = mask && mask->GetForm() == Mask::Form::Graphic && place->FirstGraphic();
    if (mask && !isShaped && _isOnScreen) {
        Rect pixels = place->Pixels();
        Painter::Clip& clip = above.clip;
        // The clip only shrinks on the way down: 100 to 500 from above and a mask from 300 to 800
        // leave 300 to 500. The shift moves the mask along with a pressed element below it.
        clip.left = std::max(clip.left, int(std::round(pixels.low.x + above.shift.x)));
        clip.bottom = std::max(clip.bottom, int(std::round(pixels.low.y + above.shift.y)));
        clip.right = std::min(clip.right, int(std::round(pixels.high.x + above.shift.x)));
        clip.top = std::min(clip.top, int(std::round(pixels.high.y + above.shift.y)));
        if (clip.IsEmpty()) return;
    }
    if (isShaped) {
        // Raise and Lower must stay a pair with the same level, shift and clip. If a return came
        // between them, the stencil would stay raised for the siblings drawn after this element.
        DrawMask(*place, above, Painter::Stencil::Raise);
        ++above.level;
    }
    for (int i = 0; i < object.ChildCount(); ++i)
        if (object.Child(i).IsActive()) DrawElement(object.Child(i), above, false);
    if (isShaped) {
        --above.level;
        DrawMask(*place, above, Painter::Stencil::Lower);
    }
}

void CanvasDrawing::DrawGraphics(Rectangle& place, Above& above)
{
    Graphic* graphic = place.FirstGraphic();
    if (!graphic) return;
    // On the screen a world position is already a pixel, so no further matrix is needed.
    glm::mat4 toCanvas = _isOnScreen ? place.Self().ToWorld() : _toCanvas * place.Self().ToWorld();
    const bool isFar = _isOnScreen && IsFarOutside(place.Inside(), toCanvas, above.clip);
    for (; graphic; graphic = graphic->Next()) {
        if (!graphic->IsEnabled()) continue;
        // Fully faded means half the alpha and a grey of at least 0.85. It is written to the
        // shared values even if the element is far outside, because what stands on it may still be
        // in view.
        above.alpha *= 1 - fadedAlpha * graphic->Faded();
        above.grey = std::max(above.grey, fadedGrey * graphic->Faded());
        if (!isFar) {
            _brush._look = {nullptr, nullptr, above.clip, above.level, Painter::Stencil::Show};
            _brush.Begin(toCanvas, above.shift, above.alpha, std::max(above.grey, graphic->Grey()));
            Contain("Draw", &place.Self(), [&] { graphic->Draw(_brush); });
            if (graphic->_isMarked) _brush.Ring(place.Inside(), graphic->CornerRadius());
        }
        // Added after drawing, so the graphic itself stays in place while later graphics and
        // children move. The 0 as fourth number leaves out the position, and just turn and scale
        // count.
        above.shift += glm::vec2(toCanvas * glm::vec4(graphic->ContentShift(), 0, 0));
    }
}

void CanvasDrawing::DrawMask(Rectangle& place, const Above& above, Painter::Stencil stencil)
{
    _brush._look = {nullptr, nullptr, above.clip, above.level, stencil};
    glm::mat4 toCanvas = _isOnScreen ? place.Self().ToWorld() : _toCanvas * place.Self().ToWorld();
    _brush.Begin(toCanvas, above.shift, 1, 0);
    Contain("Draw", &place.Self(), [&] { place.FirstGraphic()->Draw(_brush); });
}

void CanvasDrawing::Play(Painter& painter)
{
    for (const Brush::Batch& batch : _brush._batches)
        painter.Quads(batch.look, std::span(_brush._vertices).subspan(batch.first, batch.count));
}
