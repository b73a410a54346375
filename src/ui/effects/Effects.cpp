/*
 * Ties effect classes to the names that layouts write for them. DiceGlowAnimation,
 * SimpleMaterialPropertiesFloat and fluidShader_control are not among them: they read no layout
 * settings and have public members to be filled from elsewhere.
 */
#include "ui/effects/Effects.h"
#include "engine/canvas/Layout.h"
#include "ui/effects/OverlayAnimatedCurrency.h"
#include "ui/effects/RaySpinner.h"
#include "ui/effects/Rotator.h"
#include "ui/effects/ShowerController.h"
#include "ui/effects/SimplePositionNoise.h"
#include "ui/effects/SimpleRotationNoise.h"
#include "ui/effects/XmasSnow.h"

void RegisterEffects()
{
    Layout::Register<ShowerController>("ShowerController");
    Layout::Register<OverlayAnimatedCurrency>("OverlayAnimatedCurrency");
    Layout::Register<RaySpinner>("RaySpinner");
    Layout::Register<XmasSnow>("XmasSnow");
    Layout::Register<Rotator>("Rotator");
    Layout::Register<SimplePositionNoise>("SimplePositionNoise");
    Layout::Register<SimpleRotationNoise>("SimpleRotationNoise");
}
