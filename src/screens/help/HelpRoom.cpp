/*
 * Returns a default ScreenRoom, as help sets nothing of its own.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Help()
{
    return {};
}
