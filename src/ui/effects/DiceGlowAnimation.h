#pragma once
#include "engine/base/Curve.h"
#include "engine/canvas/Particles.h"

class MeshRenderer;

// Lets a die glow between two colours, with sparks around it.
class DiceGlowAnimation final : public Component {
public:
    float glowStrength = 0;
    Curve idleAnimationCurve;
    Ref<MeshRenderer> Dice;
    glm::vec4 glowColor1{0}, glowColor2{0};
    float timeScale = 0.2f;
    Ref<Particles> particleObject; // or none
    float particleAmount = 50;     // a second
    glm::vec4 particleColor{1};

    void Started() override;
    void Step() override;
};
