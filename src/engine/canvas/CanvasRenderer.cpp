/*
 * Draws a world canvas for a view with one painter and one drawing shared by all such canvases,
 * which works because each call records and plays at once.
 */
#include "engine/canvas/CanvasRenderer.h"
#include "engine/canvas/CanvasDrawing.h"
#include "engine/drawing/Camera.h"

Bounds CanvasRenderer::GetBounds() const
{
    Bounds bounds;
    for (const glm::vec3& corner : Self().OwnRectangle()->Corners()) bounds.Add(corner);
    return bounds;
}

void CanvasRenderer::Draw(const View& view, int part)
{
    Canvas* canvas = Self().OwnRectangle()->OwnCanvas();
    if (!canvas || !canvas->IsEnabledInTree() || canvas->GetMode() != Canvas::Mode::World) return;
    static auto& painter = *new Painter;
    static auto& drawing = *new CanvasDrawing;
    glm::mat4 toClip = view.ToClip(Self().ToWorld());
    auto pixelOf = [&](const glm::vec4& point) {
        glm::vec4 clip = toClip * point;
        return glm::vec2(clip) / clip.w * glm::vec2(view.target.Size()) * 0.5f;
    };
    // The pixels from the origin to one unit above it: with w = 1, a target 720 high and clip
    // heights of 0 and 0.01, that is 0.01 * 720 * 0.5 = 3.6.
    float pixelsPerUnit = glm::distance(pixelOf({0, 0, 0, 1}), pixelOf({0, 1, 0, 1}));
    painter.Begin(view.target);
    painter.SetMatrix(toClip);
    drawing.Draw(painter, *canvas, pixelsPerUnit);
    painter.End();
}
