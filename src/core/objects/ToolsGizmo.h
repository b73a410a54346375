#pragma once
#include <glm/glm.hpp>
#include <string_view>

class Object;

// The same marks for flat drawings, which lie in the plane of x and y.
class ToolsGizmo {
public:
    static void DrawCircle(const glm::vec3& center, float radius, int steps = 16);
    static void DrawArrow(const glm::vec3& from, const glm::vec3& to, float tipLength = 16, float tipWidth = 8);
    static void Text(const Object& object, std::string_view text, bool isBold = false); // light grey
    static void Text(const Object& object, std::string_view text, bool isBold, const glm::vec4& color);
};
