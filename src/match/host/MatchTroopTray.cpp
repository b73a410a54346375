/*
 * Stands in for the picker: confirms the maximum at once, marked as automatic.
 */
#include "match/host/MatchTroopTray.h"

void MatchTroopTray::Register(int minimum, int maximum, ConfirmUnits confirm, Territory& from, Territory& to)
{
    Territory* countries[] = {&from, &to};
    confirm(maximum, countries, true);
}
