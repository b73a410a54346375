/*
 * Gathers what the eleven folders of screens bring into one list, built at its first use, and
 * registers their classes in its order.
 */
#include "screens/Rooms.h"

const std::vector<ScreenRoom>& Rooms::All()
{
    static const std::vector<ScreenRoom> all = {
        Menus(), Setup(), Lobby(), Game(), Friends(), Settings(), Profile(), News(), Help(), Store(), Account(),
    };
    return all;
}

void Rooms::Register()
{
    // A room without classes of its own leaves the pointer null and is passed over.
    for (const ScreenRoom& room : All())
        if (room.registerClasses) room.registerClasses();
}
