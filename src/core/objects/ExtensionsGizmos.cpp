#include "core/objects/ExtensionsGizmos.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Object.h"
#include <algorithm>

namespace Qel::Extensions {
float ExtensionsGizmos::GetGizmoScale(const glm::vec3& position, const Camera* camera)
{
    if (!camera) return 20;
    glm::vec3 eye = camera->Self().Position();
    glm::quat turn = camera->Self().Rotation();
    glm::vec3 forward = turn * glm::vec3(0, 0, 1), right = turn * glm::vec3(1, 0, 0);
    glm::vec3 middle = eye + forward * glm::dot(position - eye, forward);
    float pixels = glm::distance(camera->ToPixel(middle), camera->ToPixel(middle + right));
    return 80 / std::max(pixels, 0.0001f);
}
} // namespace Qel::Extensions
