/*
 * Gives the profile a ScreenRoom with nothing but its default values.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Profile()
{
    return {};
}
