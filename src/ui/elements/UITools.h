#pragma once
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"

class UITools {
public:
    // Where a canvas element must be, from the canvas's middle, to lie over a place in the world. The screen is as
    // large as the camera's picture, unless told otherwise.
    static glm::vec3 GetWorldPosViaWorldCamToGuiCam(const Camera& camera, const Canvas& canvas,
                                                    const glm::vec3& position);
    static glm::vec3 GetWorldPosViaWorldCamToGuiCam(const Camera& camera, const Canvas& canvas,
                                                    const glm::vec3& position, float screenWidth, float screenHeight);
};
