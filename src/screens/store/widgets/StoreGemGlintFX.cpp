/*
 * Restarts an animation after a random wait, counted anew whenever the animation reaches a mark or
 * the component is enabled.
 */
#include "screens/store/widgets/StoreGemGlintFX.h"
#include "engine/base/Random.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/LayoutNode.h"

void StoreGemGlintFX::Read(const LayoutNode& settings)
{
    settings.Read("min-wait", minWait);
    settings.Read("max-wait", maxWait);
}

void StoreGemGlintFX::Created()
{
    Self().Get<Animator>()->Marked.Add(*this, [this](const std::string&) { GlintPlayed(); });
}

void StoreGemGlintFX::GlintPlayed()
{
    // Enabling and a mark can both ask for a wait; only the later one counts.
    _loopTween->Kill();
    _loopTween =
        Delay(*this, Random::Range(minWait, maxWait), [this] { Self().Get<Animator>()->SetTrigger("restart"); });
}
