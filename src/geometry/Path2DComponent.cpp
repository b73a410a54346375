/*
 * Shows a path in the scene: bevel comes before smoothing, which thereby rounds the cut corners,
 * both on a copy that leaves the stored path alone, and points enter the world by adding the
 * object's position.
 */
#include "geometry/Path2DComponent.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include <fmt/format.h>

Path2D Path2DComponent::pathModified() const
{
    Path2D modified = isBeveled ? Path2D::CreateBevel(path, 4) : path.Clone();
    modified.Smooth(smooth);
    return modified;
}

void Path2DComponent::ParseSvgShape(std::string_view svg)
{
    Log::Info("Parse svg");
    path = Path2D::ParseSvgShape(svg);
    Log::Info(fmt::format("path: {}", path.Length()));
}

glm::vec3 Path2DComponent::Get3D(glm::vec2 pos) const
{
    return Self().Position() + (axis == Path2D::eAxis::xy ? glm::vec3(pos, 0) : glm::vec3(pos.x, 0, pos.y));
}
