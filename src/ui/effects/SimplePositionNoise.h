#pragma once
#include "engine/scene/Component.h"
#include <glm/glm.hpp>

// Sways its object back and forth along one line.
class SimplePositionNoise final : public Component {
public:
    float TimeScale = 1, Scale = 0.5f;
    glm::vec3 Spread{1};

    void Read(const LayoutNode& settings) override;
    void Started() override;
    void Step() override;

private:
    Fresh<glm::vec3> _initialPosition;
};
