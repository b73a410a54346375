/*
 * Returns a default ScreenRoom, as the lobby sets nothing of its own.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Lobby()
{
    return {};
}
