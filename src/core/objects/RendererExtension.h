#pragma once
#include "engine/canvas/Rectangle.h"
#include "engine/drawing/Camera.h"

// Where elements and objects are on the screen. What stands on a screen canvas is seen without a camera.
class RendererExtension {
public:
    static int CountCornersVisibleFrom(const Rectangle& rectangle, const Camera* camera); // 0 to 4, inside the window
    static bool IsFullyVisibleFrom(const Rectangle& rectangle, const Camera* camera);
    static bool IsVisibleFrom(const Rectangle& rectangle, const Camera* camera);
    // Its position divided by the camera's size in pixels, or by the window's: 0 to 1 on the screen.
    static glm::vec2 GetNormalizedPosition(const Object& object, const Camera* camera);
};
