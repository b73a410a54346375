#pragma once
#include <glm/glm.hpp>

class Camera;

namespace Qel::Extensions {
// Lines and labels for developers are drawn by an editor's scene view alone; the game draws none.
class ExtensionsGizmos {
public:
    // How large a mark has to be there to look as large as everywhere; 20 without a camera.
    static float GetGizmoScale(const glm::vec3& position, const Camera* camera = nullptr);
};
} // namespace Qel::Extensions
