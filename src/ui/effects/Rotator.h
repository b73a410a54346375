#pragma once
#include "engine/scene/Component.h"
#include <glm/glm.hpp>

// Turns its object steadily.
class Rotator final : public Component {
public:
    void Read(const LayoutNode& settings) override;
    void Started() override;
    void Step() override;

private:
    float _xSpeed = 0, _ySpeed = 0, _zSpeed = 0; // degrees a second
    bool _isLocal = false;
    Fresh<glm::vec3> _angles; // so far
};
