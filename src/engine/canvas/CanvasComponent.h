#pragma once
#include "engine/canvas/Rectangle.h"

// A component of a canvas element: its object always has a rectangle.
class CanvasComponent : public Component {
public:
    using StandsOnCanvas = void;
    Rectangle& Place() const { return *Self().OwnRectangle(); }
};
