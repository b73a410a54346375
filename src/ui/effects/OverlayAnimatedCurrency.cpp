/*
 * Spins and fades the part called "picture", while the flight held in Sequence moves and scales
 * the icon around it, so the movements do not overwrite each other. The two fades are handed to
 * the caller, who can place them in a longer sequence.
 */
#include "ui/effects/OverlayAnimatedCurrency.h"
#include "engine/base/Random.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/Image.h"

Image& OverlayAnimatedCurrency::Picture() const
{
    return *Get<Image>("picture");
}

void OverlayAnimatedCurrency::Enabled()
{
    Picture().Self().Get<Animator>()->Play("rotate", Random::Range(0.0f, 1.0f));
}

void OverlayAnimatedCurrency::SetAlpha(float alpha)
{
    Picture().SetAlpha(alpha);
}

Tween OverlayAnimatedCurrency::FadeIn()
{
    return Tween::Alpha(Picture(), 1, 0.3);
}

Tween OverlayAnimatedCurrency::FadeOut(bool setInactiveOnComplete)
{
    Tween fade = Tween::Alpha(Picture(), 0, 0.175);
    // An icon that goes back to a pool by other means passes false, as its own sequence decides
    // when it disappears.
    if (setInactiveOnComplete) fade.OnDone([this] { Self().SetActive(false); });
    return fade;
}

void OverlayAnimatedCurrency::KillAnimation()
{
    Sequence->Kill();
}
