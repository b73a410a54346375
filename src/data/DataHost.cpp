/*
 * The answers without a host above: only the free map pack is owned, and unknown maps are
 * unavailable.
 */
#include "data/DataHost.h"
#include "data/GameData.h"

bool DataHost::HasItem(std::string_view contentID) const
{
    return contentID == GameData::mapPack().mapPack_free()->id;
}

bool DataHost::IsMapAvailable(std::string_view mapID) const
{
    const DMap* map = GameData::map().Item(mapID);
    return map && map->IsOwned();
}
