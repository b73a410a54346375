#include "ui/elements/UITools.h"

glm::vec3 UITools::GetWorldPosViaWorldCamToGuiCam(const Camera& camera, const Canvas& canvas, const glm::vec3& position)
{
    glm::vec2 size = camera.Size();
    return GetWorldPosViaWorldCamToGuiCam(camera, canvas, position, size.x, size.y);
}

glm::vec3 UITools::GetWorldPosViaWorldCamToGuiCam(const Camera& camera, const Canvas& canvas, const glm::vec3& position,
                                                  float screenWidth, float screenHeight)
{
    glm::vec2 units{Canvas::unitsHigh / screenHeight * screenWidth, Canvas::unitsHigh};
    return {(glm::vec2(camera.ToViewport(position)) - 0.5f) * units, 0};
}
