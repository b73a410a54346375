/*
 * Returns a ScreenRoom with its default values for the store.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Store()
{
    return {};
}
