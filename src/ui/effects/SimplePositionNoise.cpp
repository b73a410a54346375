/*
 * Adds a sine of game time to the local position remembered at the start, so the sway does not
 * drift. Whatever else moves the object afterwards is overwritten in the next step.
 */
#include "ui/effects/SimplePositionNoise.h"
#include "engine/base/Clock.h"
#include "engine/canvas/LayoutNode.h"

void SimplePositionNoise::Started()
{
    _initialPosition = Self().LocalPosition();
}

void SimplePositionNoise::Step()
{
    const float sway = float(std::sin(Clock::Game() * TimeScale));
    Self().SetLocalPosition(*_initialPosition + sway * Spread * Scale);
}

void SimplePositionNoise::Read(const LayoutNode& settings)
{
    glm::vec2 spread(Spread);
    settings.Read("time-scale", TimeScale);
    settings.Read("sway", Scale);
    // A spread from the layout has two numbers and sets z to 0; without one, z keeps its value.
    if (settings.Read("spread", spread)) Spread = {spread, 0};
}
