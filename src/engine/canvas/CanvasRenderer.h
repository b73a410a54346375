#pragma once
#include "engine/drawing/Renderer.h"

// Shows a world canvas to the cameras; the canvas brings it along.
class CanvasRenderer final : public Renderer {
public:
    Bounds GetBounds() const override;
    void Draw(const View& view, int part) override;
};
