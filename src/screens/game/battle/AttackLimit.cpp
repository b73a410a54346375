/*
 * Rounds the chosen share to whole units: 0.5 of 7 movable is 3.5, so 4.
 */
#include "screens/game/battle/AttackLimit.h"
#include <cmath>

int AttackLimit::Committed() const
{
    return IsChoice() ? int(std::nearbyint(_share * float(_movable))) : _movable;
}
