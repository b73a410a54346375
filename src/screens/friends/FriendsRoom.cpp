/*
 * Describes the friends room with nothing but the default values.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Friends()
{
    return {};
}
