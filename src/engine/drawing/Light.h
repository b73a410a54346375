#pragma once
#include <glm/glm.hpp>

// What lights the things that a camera sees: one far lamp, and soft light from above and below.
struct Light {
    glm::vec3 from{-0.5f, 1, 0.35f}; // towards the lamp
    bool turnsWithCamera = false;    // then `from` is as seen on the screen: x right, y up, z away
    glm::vec4 color{0.80f, 0.76f, 0.68f, 1};
    glm::vec4 sky{0.46f, 0.50f, 0.56f, 1};
    glm::vec4 ground{0.26f, 0.25f, 0.25f, 1};
    float shadow = 0; // how dark solid things shade others, 0 to 1
};
