/*
 * Answers the tables' questions about ownership from the Zorv modules. With an account the
 * inventory and the maps module decide; without one HasItem and IsMapAvailable fall back on what
 * the game itself contains.
 */
#include "backend/inventory/OwnedContent.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "backend/inventory/ZorvInventory.h"
#include "backend/inventory/ZorvMaps.h"
#include "data/GameData.h"
#include "match/board/MapInfo.h"
#include <algorithm>

bool OwnedContent::HasItem(std::string_view contentID) const
{
    if (Zorv::Inventory().HasItem(contentID)) return true;
    // With an account the inventory has the last word, so what follows applies to guests only.
    if (Zorv::IsLoggedIn()) return false;
    if (GameData::playerColor().Contains(contentID)) return true;
    const DMapPack* pack = GameData::mapPack().Item(contentID);
    // A guest has a map pack as soon as one of the included maps belongs to it.
    return pack && std::ranges::any_of(MapsInfo::IncludedMaps(), [pack](const MapInfo* board) {
               return GameData::map().Item(board->id)->IncludedWithMapPack(pack);
           });
}

int OwnedContent::CurrentAvatar() const
{
    return Zorv::User().Customization().Avatar().uid;
}

std::string_view OwnedContent::CurrentColor() const
{
    return Zorv::User().Customization().Color().id;
}

bool OwnedContent::IsMapAvailable(std::string_view mapID) const
{
    // A map without MapInfo is unavailable to everybody, even if the account has it.
    return MapsInfo::GetMapInfo(mapID) && (!Zorv::IsLoggedIn() || Zorv::Maps().IsMapAvailable(mapID));
}

bool OwnedContent::IsFreeMap(std::string_view mapID) const
{
    return Zorv::IsLoggedIn() && Zorv::Maps().IsFreeMap(mapID);
}
