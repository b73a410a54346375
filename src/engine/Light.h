#pragma once
#include <glm/glm.hpp>

// What lights the things that a camera sees: one far lamp, and soft light from above and below.
struct Light {
    glm::vec3 from{-0.5f, 1, 0.35f}; // towards the lamp
    bool turnsWithCamera = false;    // then `from` is as seen on the screen: x right, y up, z away
    glm::vec4 color{1.0f, 0.96f, 0.88f, 1};
    glm::vec4 sky{0.34f, 0.38f, 0.44f, 1};
    glm::vec4 ground{0.16f, 0.15f, 0.14f, 1};
    float shadow = 0; // how dark solid things shade others, 0 to 1
};
