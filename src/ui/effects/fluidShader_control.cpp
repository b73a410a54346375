/*
 * Keeps a pending wobble that movement feeds and time drains, and swings it with a sine for the
 * shader. Movement is measured after the material is written, so it shows one frame later.
 */
#include "ui/effects/fluidShader_control.h"
#include "engine/base/Clock.h"
#include "engine/drawing/MeshRenderer.h"

void fluidShader_control::AfterLate()
{
    const float delta = float(Clock::GameDelta());
    _time += delta;
    glm::vec2& pending = *_wobbleAmountToAdd;
    // The clamp stops a long frame from overshooting zero. At a recovery of 10, a frame of 0.05
    // seconds halves the wobble and one of 0.1 removes it.
    pending = glm::mix(pending, glm::vec2(0), glm::clamp(delta * Recovery, 0.0f, 1.0f));
    const glm::vec2 wobble = pending * std::sin(WobbleSpeed * _time);
    static const PropertyName wobbleName("_Wobble"), fillAmountName("_FillAmount");
    for (const Ref<MeshRenderer>& renderer : renderers) {
        if (!renderer) continue;
        renderer->OwnMaterial().SetVector(wobbleName, {wobble, 0, 0});
        renderer->OwnMaterial().SetFloat(fillAmountName, FillLevel);
    }
    // The small addend prevents a division by zero while game time stands still.
    const glm::vec3 velocity = (*_lastPos - Self().Position()) / (delta + 0.001f);
    // Limits what one frame adds, not the sum.
    pending += glm::clamp(glm::vec2(velocity.x, velocity.z), -MaxWobble, MaxWobble);
    _lastPos = Self().Position();
}
