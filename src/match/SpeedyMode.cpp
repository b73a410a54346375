/*
 * Ends a dealt match when no humans or just one player remain.
 */
#include "match/SpeedyMode.h"

bool SpeedyMode::IsGameOver()
{
    if (!IsDealt()) return false;
    int humans, all;
    CountAlive(humans, all);
    return !humans || all == 1;
}
