/*
 * Adds the speeds to angles of its own and writes them to the object. It reads the object's
 * rotation just once at the start, because angles read back from a rotation can jump to another
 * set that means the same.
 */
#include "ui/effects/Rotator.h"
#include "engine/base/Clock.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/effects/Euler.h"

void Rotator::Started()
{
    _angles = Euler::Of(Self(), _isLocal);
}

void Rotator::Step()
{
    // Keeps the angles small, so that a long run loses no precision. glm::mod rounds down, so -3
    // becomes 357.
    _angles = glm::mod(*_angles + glm::vec3(_xSpeed, _ySpeed, _zSpeed) * float(Clock::GameDelta()), 360.0f);
    Euler::Set(Self(), _angles, _isLocal);
}

void Rotator::Read(const LayoutNode& settings)
{
    settings.Read("x-speed", _xSpeed);
    settings.Read("y-speed", _ySpeed);
    settings.Read("z-speed", _zSpeed);
    settings.Read("local", _isLocal);
}
