/*
 * Makes a material glow and fade by a sine, and darkens it again when the glow is switched off or
 * the component is destroyed.
 */
#include "app/devtools/lab/GameDice.h"
#include "engine/base/Clock.h"
#include <cmath>

void GameDice::Started()
{
    if (_meshRenderer) _material = _meshRenderer->GetMaterial();
}

void GameDice::SetAnimateGlow(bool animateGlow)
{
    _animateGlow = animateGlow;
    if (_animateGlow || !_material) return;
    _glow = 0;
    _material->SetFloat("_Glow", 0);
}

void GameDice::Step()
{
    if (!_animateGlow || !_material) return;
    _glow += float(Clock::GameDelta()) * glowSpeed;
    // The sine's range of -1 to 1 becomes 0 to 1.
    _material->SetFloat("_Glow", (std::sin(_glow) + 1) * 0.5f);
}

void GameDice::Destroyed()
{
    if (_material) _material->SetFloat("_Glow", 0);
}
