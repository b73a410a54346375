#pragma once
#include <glm/glm.hpp>

namespace Qel::Extensions {
// Lines and labels for developers are drawn by an editor's scene view alone; the game draws none.
class ExtensionsGizmos {
public:
    static float GetGizmoScale(const glm::vec3& position) { return 20; } // as without a camera
};
} // namespace Qel::Extensions
