/*
 * Returns a value-initialised ScreenRoom for the settings.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Settings()
{
    return {};
}
