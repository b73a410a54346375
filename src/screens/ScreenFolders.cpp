/*
 * Gathers what the eleven folders of screens bring into one list, built at its first use, and
 * registers their classes in its order.
 */
#include "screens/ScreenFolders.h"

const std::vector<ScreenFolder>& ScreenFolders::All()
{
    static const std::vector<ScreenFolder> all = {
        Menus(), Setup(), Lobby(), Game(), Friends(), Settings(), Profile(), News(), Help(), Store(), Account(),
    };
    return all;
}

void ScreenFolders::Register()
{
    // A folder without classes leaves the pointer null and is passed over.
    for (const ScreenFolder& folder : All())
        if (folder.registerClasses) folder.registerClasses();
}
