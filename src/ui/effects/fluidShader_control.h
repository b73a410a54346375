#pragma once
#include "engine/scene/Object.h"
#include <glm/glm.hpp>
#include <vector>

class MeshRenderer;

// Lets the liquid in a vessel slosh when the vessel is moved, for the shader "liquid".
class fluidShader_control final : public Component {
public:
    std::vector<Ref<MeshRenderer>> renderers;
    float MaxWobble = 0.03f, WobbleSpeed = 1, Recovery = 10, FillLevel = 0;

    void Started() override { _lastPos = Self().Position(); }
    void AfterLate() override;

private:
    Fresh<glm::vec3> _lastPos;
    Fresh<glm::vec2> _wobbleAmountToAdd; // along x and z
    float _time = 0.5f;
};
