/*
 * Adds a sine of game time to the angles remembered at the start. Reading and writing use the same
 * space, as angles from one would be wrong in the other. A spread of 10 and a scale of 0.5 rock it
 * by 5 degrees either way.
 */
#include "ui/effects/SimpleRotationNoise.h"
#include "engine/base/Clock.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/effects/Euler.h"

void SimpleRotationNoise::Started()
{
    _initialRotation = Euler::Of(Self(), TransformSpace == Space::Self);
}

void SimpleRotationNoise::Step()
{
    const float sway = float(std::sin(Clock::Game() * TimeScale));
    Euler::Set(Self(), *_initialRotation + sway * rotationSpread * rotationScale, TransformSpace == Space::Self);
}

void SimpleRotationNoise::Read(const LayoutNode& settings)
{
    settings.Read("time-scale", TimeScale);
    settings.Read("sway", rotationScale);
    // Layouts set the turn around z alone; with the default spread of 0 nothing rocks.
    settings.Read("turn-spread", rotationSpread.z);
    settings.Read("space", TransformSpace, {{"world", Space::World}, {"own", Space::Self}});
}
