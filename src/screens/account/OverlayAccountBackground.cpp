/*
 * Fades a graphic that is enabled only while it can be seen.
 */
#include "screens/account/OverlayAccountBackground.h"
#include "engine/canvas/Graphic.h"

void OverlayAccountBackground::Init()
{
    OverlayModule::Init();
    _background = Place().FirstGraphic();
    _background->SetAlpha(0);
    _background->SetEnabled(false);
}

void OverlayAccountBackground::Fade(float alpha, double seconds)
{
    // Otherwise a fade-out overtaken by a fade-in could still disable the graphic.
    _fade.Kill();
    if (alpha > 0) _background->SetEnabled(true);
    _fade = Tween::Alpha(*_background, alpha, seconds);
    if (alpha == 0) _fade.OnDone([this] { _background->SetEnabled(false); });
}
