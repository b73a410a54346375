#pragma once
#include "engine/scene/Component.h"
#include "geometry/Path2D.h"
#include <glm/glm.hpp>
#include <string>

// Holds a path in the scene, to try how bevel, smoothing and offset change it.
class Path2DComponent : public Component {
public:
    Path2D path = Path2D::CreateCircle({0, 0}, 32, 8);
    Path2D::eAxis axis = Path2D::eAxis::xy; // the plane in which it lies
    float offset = 64, smooth = 0.5f;
    bool isBeveled = false, isFixed = true;
    std::string svg;

    Path2D pathModified() const;
    void ParseSvgShape(std::string_view svg); // takes the path from an SVG element
    glm::vec3 Get3D(glm::vec2 pos) const;     // in the world
};
