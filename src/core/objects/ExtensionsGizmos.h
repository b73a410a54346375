#pragma once
#include "engine/base/Event.h"
#include <glm/glm.hpp>
#include <string_view>

class Camera;
class Object;

namespace Qel::Extensions {
// Marks for developers, in the world. An editor's scene view draws what these events tell; the game shows none of it.
class ExtensionsGizmos {
public:
    struct Label {
        static constexpr int fontSize = 12;
        glm::vec3 position;
        std::string_view text;
        bool isBold;
        glm::vec4 color;
        int anchor; // 0: the upper left corner
    };
    static Event<const glm::vec3&, const glm::vec3&> LineDrawn; // from where to where
    static Event<const Label&> LabelDrawn;

    static void DrawCross(const glm::vec3& center, float radius);
    static void DrawCircle(const glm::vec3& center, float radius, const glm::vec3& dirY, const glm::vec3& dirX,
                           int steps = 16);
    // With a triangle at its end, so wide and long, and a bar at its start.
    static void DrawArrow(const glm::vec3& from, const glm::vec3& to, const glm::vec2& tipWidthLengh,
                          const glm::vec3& up = {0, 1, 0});
    static void Text(const glm::vec3& position, std::string_view text, bool isBold = false,
                     const glm::vec4& color = glm::vec4(1), int anchor = 0);
    static void Text(const Object& object, std::string_view text, bool isBold = false,
                     const glm::vec4& color = glm::vec4(1), int anchor = 0);

    // How large a mark has to be there to look as large as everywhere; 20 without a camera.
    static float GetGizmoScale(const glm::vec3& position, const Camera* camera = nullptr);
};
} // namespace Qel::Extensions
