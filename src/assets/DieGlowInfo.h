#pragma once
#include "engine/base/Curve.h"

// How dice glow: between two colours, along a curve.
struct DieGlowInfo {
    Curve curve;
    glm::vec4 color1{0}, color2{0};
    float timeScale = 0;      // curve seconds a second
    float particleAmount = 0; // sparks a second when it glows fully
    glm::vec4 particleColor{0};
};
