/*
 * Draws one frame in the loop's draw phase: clears it to black, lets the listeners paint with one
 * shared painter, and shows it.
 */
#include "engine/Graphics.h"
#include "engine/Loop.h"
#include "engine/Painter.h"
#include "engine/RenderTarget.h"
#include "engine/Window.h"

namespace {
void DrawFrame()
{
    if (!Window::IsOpen()) return;
    // Made in the first frame that has a window, then kept for good.
    static Painter& painter = *new Painter;
    RenderTarget& frame = Window::Frame();
    frame.Begin();
    frame.Clear(glm::vec4(0, 0, 0, 1));
    painter.Begin(frame);
    Graphics::DrawingInterface().Raise(painter);
    painter.End();
    Window::Show();
}
} // namespace

void Graphics::Init()
{
    static bool isJoined = false;
    // A second join would draw each frame twice.
    if (!isJoined) Loop::Join(Phase::Draw, DrawFrame);
    isJoined = true;
}

Event<Painter&>& Graphics::DrawingInterface()
{
    static Event<Painter&> drawing;
    return drawing;
}
