#pragma once
#include "engine/scene/Component.h"
#include <glm/glm.hpp>

// Rocks its object around where it was turned to.
class SimpleRotationNoise final : public Component {
public:
    enum class Space { World = 0, Self = 1 };
    float TimeScale = 1, rotationScale = 0.5f;
    glm::vec3 rotationSpread{0};
    Space TransformSpace = Space::World;

    void Read(const LayoutNode& settings) override;
    void Started() override;
    void Step() override;

private:
    Fresh<glm::vec3> _initialRotation;
};
