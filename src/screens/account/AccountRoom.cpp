/*
 * Gives the account a ScreenRoom with nothing set in it.
 */
#include "screens/Rooms.h"

ScreenRoom Rooms::Account()
{
    return {};
}
