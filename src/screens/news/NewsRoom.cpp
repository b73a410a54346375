/*
 * Hands back a ScreenRoom with everything left at its defaults.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::News()
{
    return {};
}
