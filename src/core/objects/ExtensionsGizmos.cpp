#include "core/objects/ExtensionsGizmos.h"
#include "core/objects/ToolsGizmo.h"
#include "core/values/ToolsColor.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Object.h"
#include <algorithm>
#include <cmath>

namespace {
using Qel::Extensions::ExtensionsGizmos;

void Draw(const glm::vec3& from, const glm::vec3& to)
{
    ExtensionsGizmos::LineDrawn.Raise(from, to);
}

glm::vec3 Unit(const glm::vec3& vector)
{
    float length = glm::length(vector);
    return length > 0 ? vector / length : glm::vec3(0);
}

// Half of the line across an arrow. The nudge, added to the arrow's direction, tells the plane.
glm::vec3 Across(const glm::vec3& direction, const glm::vec3& nudged, float half)
{
    return Unit(glm::cross(direction, nudged)) * half;
}

void DrawTip(const glm::vec3& tip, const glm::vec3& base, const glm::vec3& half)
{
    Draw(tip, base + half);
    Draw(base + half, base - half);
    Draw(base - half, tip);
}
} // namespace

namespace Qel::Extensions {
Event<const glm::vec3&, const glm::vec3&> ExtensionsGizmos::LineDrawn;
Event<const ExtensionsGizmos::Label&> ExtensionsGizmos::LabelDrawn;

void ExtensionsGizmos::DrawCross(const glm::vec3& center, float radius)
{
    for (int axis = 0; axis < 3; ++axis) {
        glm::vec3 arm(0);
        arm[axis] = radius;
        Draw(center - arm, center + arm);
    }
}

void ExtensionsGizmos::DrawCircle(const glm::vec3& center, float radius, const glm::vec3& dirY, const glm::vec3& dirX,
                                  int steps)
{
    auto point = [&](int step) {
        float angle = float(step) / float(steps) * 6.2831855f;
        return center + dirX * std::cos(angle) * radius + dirY * std::sin(angle) * radius;
    };
    for (int i = 0; i < steps; ++i) Draw(point(i), point(i + 1));
}

void ExtensionsGizmos::DrawArrow(const glm::vec3& from, const glm::vec3& to, const glm::vec2& tipWidthLengh,
                                 const glm::vec3& up)
{
    const glm::vec2 half = tipWidthLengh * 0.5f;
    const glm::vec3 tip = to - Unit(to - from) * half.y, direction = Unit(tip - from);
    Draw(from, tip);
    DrawTip(tip, tip - direction * half.y, Across(direction, up * 8.0f + direction, half.x));
    const glm::vec3 bar = Across(-direction, from - tip + glm::vec3(0, 8, 0), half.x);
    Draw(from + bar, from - bar);
}

void ExtensionsGizmos::Text(const glm::vec3& position, std::string_view text, bool isBold, const glm::vec4& color,
                            int anchor)
{
    LabelDrawn.Raise({position, text, isBold, color, anchor});
}

void ExtensionsGizmos::Text(const Object& object, std::string_view text, bool isBold, const glm::vec4& color,
                            int anchor)
{
    Text(object.Position(), text, isBold, color, anchor);
}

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

void ToolsGizmo::DrawCircle(const glm::vec3& center, float radius, int steps)
{
    ExtensionsGizmos::DrawCircle(center, radius, {0, 1, 0}, {1, 0, 0}, steps);
}

void ToolsGizmo::DrawArrow(const glm::vec3& from, const glm::vec3& to, float tipLength, float tipWidth)
{
    const glm::vec3 direction = Unit(to - from), nudge(0, 0, 8);
    Draw(from, to);
    DrawTip(to, to - direction * tipLength, Across(direction, direction + nudge, tipWidth));
    const glm::vec3 bar = Across(-direction, from - to + nudge, tipWidth);
    Draw(from + bar, from - bar);
}

void ToolsGizmo::Text(const Object& object, std::string_view text, bool isBold)
{
    Text(object, text, isBold, ToolsColor::HexToColor_24bit("dddddd"));
}

void ToolsGizmo::Text(const Object& object, std::string_view text, bool isBold, const glm::vec4& color)
{
    ExtensionsGizmos::Text(object, text, isBold, color);
}
