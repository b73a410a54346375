#pragma once
#include "engine/drawing/Texture.h"
#include <glm/glm.hpp>

// What all shaders know while one camera or canvas is drawn: the block Frame of art/shaders/frame.glsl, in its order.
struct ShaderFrame {
    static constexpr int shadowUnit = 15; // where the shadow map is bound

    glm::mat4 toClip{1};
    glm::mat4 toShadow{1};
    glm::vec4 eye{0}; // where the camera stands; all positions are relative to it
    glm::vec4 toLight{0, 1, 0, 0};
    glm::vec4 lightColor{1};  // alpha: how dark shadows are
    glm::vec4 skyColor{0};    // light from above
    glm::vec4 groundColor{0}; // and from below
    glm::vec4 target{1};      // width and height in pixels, and one divided by them
    glm::vec4 time{0};        // scene's game time, unscaled time

    void Send();                      // sets the times too
    static const ShaderFrame& Last(); // to send it again

    static void Connect(unsigned program);
    static const Texture& White(); // stands for a texture that isn't there
};
