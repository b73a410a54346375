/*
 * Keeps the list of maps with the time from which each one opens, and answers from it whether a
 * map can be played or is free. A reply from the backend rebuilds the list, marks the free maps
 * and is saved at once; loading reads the list back. The moment of the last free list is kept
 * apart under its own key, so it outlives a rebuilt list.
 */
#include "backend/inventory/ZorvMaps.h"
#include "backend/StoredRecords.h"
#include "core/device/NetworkTime.h"
#include "core/values/DictionaryUtil.h"
#include <algorithm>

namespace {
constexpr std::string_view availableKey = "ZorvMaps_Available", freeTimeKey = "ZorvMaps_FreeMapTimestamp";
constexpr int64_t week = 7 * 24 * 3600 * TimeSpan::ticksPerSecond;
} // namespace

void ZorvMaps::ZorvMap::CheckAvailability()
{
    isAvailable = time >= 1 && time < NetworkTime::UtcNow().UnixSeconds();
}

ZorvMaps::ZorvMap* ZorvMaps::Find(std::string_view mapID)
{
    auto found = std::ranges::find(_maps, mapID, &ZorvMap::mapID);
    return found == _maps.end() ? nullptr : &*found;
}

bool ZorvMaps::IsMapAvailable(std::string_view mapID) const
{
    const ZorvMap* map = const_cast<ZorvMaps*>(this)->Find(mapID);
    return map && map->isAvailable;
}

int64_t ZorvMaps::FreeMapUpdateTime()
{
    return CachedPrefs::Get(freeTimeKey, int64_t(0));
}

void ZorvMaps::SetFreeMapUpdateTime(int64_t ticks)
{
    CachedPrefs::Set(freeTimeKey, ticks);
}

bool ZorvMaps::IsFreeMap(std::string_view mapID) const
{
    const int64_t told = FreeMapUpdateTime();
    // The flags alone decide when no moment is stored; otherwise they count for less than seven
    // full days.
    if (told != 0 && NetworkTime::UtcNow().Ticks() >= told + week) return false;
    const ZorvMap* map = const_cast<ZorvMaps*>(this)->Find(mapID);
    return map && map->isFree;
}

void ZorvMaps::Parse(const Json& reply)
{
    if (const Json& maps = reply["maps"]; maps.IsObject()) {
        _maps.clear();
        for (const auto& [id, time] : maps.Members()) {
            ZorvMap& map = _maps.emplace_back();
            map.mapID = id;
            map.time = time.To<int64_t>().value_or(0);
            map.CheckAvailability();
        }
    }
    if (reply["mapsFree"].IsList()) {
        SetFreeMapUpdateTime(NetworkTime::UtcNow().Ticks());
        // Must follow the rebuilding above, since new entries start as not free. Ids without an
        // entry are skipped.
        for (const std::string& id : DictionaryUtil::GetArray<std::string>(reply, "mapsFree"))
            if (ZorvMap* map = Find(id)) map->isFree = true;
    }
    SavePrefs();
}

void ZorvMaps::LoadPrefs()
{
    _maps = StoredRecords::LoadList<ZorvMap>(availableKey);
    // The stored flag may be outdated: a map whose time has come since the last save opens here.
    for (ZorvMap& map : _maps) map.CheckAvailability();
}

void ZorvMaps::SavePrefs()
{
    StoredRecords::SaveList(availableKey, _maps);
}
