/*
 * Samples the curve once a step at scaled game time and uses that one value for both the mix of
 * the two colours and the rate of the sparks, so light and sparks rise and fall together.
 */
#include "ui/effects/DiceGlowAnimation.h"
#include "engine/base/Clock.h"
#include "engine/drawing/MeshRenderer.h"

void DiceGlowAnimation::Started()
{
    if (particleObject) particleObject->SetStartColor(particleColor);
}

void DiceGlowAnimation::Step()
{
    const float share = idleAnimationCurve.At(float(Clock::Game() * timeScale));
    Dice->OwnMaterial().SetColor("_GlowColor", glm::mix(glowColor1, glowColor2, share) * glowStrength);
    // A share of 0.5, a strength of 2 and an amount of 50 give a rate of 50.
    if (particleObject) particleObject->SetRate(share * glowStrength * particleAmount);
}
