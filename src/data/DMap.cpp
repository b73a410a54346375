/*
 * Answers ownership, reward, store item and preview colours of a map through the packs it names.
 * MapPacks() turns the pack ids into rows on its first call and keeps them in the map without a
 * lock, so the pack table must be filled before. IncludedWithMapPack compares ids and leaves that
 * cache alone.
 */
#include "data/DMap.h"
#include "core/values/ArrayUtil.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "data/MapPreviewColors.h"
#include "engine/base/Log.h"
#include <algorithm>

const std::vector<const DMapPack*>& DMap::MapPacks() const
{
    if (!_mapPacks) {
        _mapPacks.emplace();
        for (std::string_view pack : mapPacks) {
            if (const DMapPack* row = GameData::mapPack().Item(pack))
                _mapPacks->push_back(row);
            else
                Log::Error("Unable to find map pack with ID | ID: " + std::string(pack));
        }
    }
    return *_mapPacks;
}

bool DMap::IncludedWithMapPack(const DMapPack* mapPack) const
{
    return mapPack && ArrayUtil::Contains(mapPacks, mapPack->id); // also asked while assets load, on other threads
}

bool DMap::IsReward() const
{
    // One pack that can't be bought makes the map a reward. With no known pack it is neither a
    // reward nor owned, as all_of holds for an empty list and any_of doesn't.
    return !std::ranges::all_of(MapPacks(), &DMapPack::canPurchase);
}

bool DMap::IsOwned() const
{
    return std::ranges::any_of(MapPacks(), &DMapPack::IsOwned);
}

const DCustom* DMap::Custom() const
{
    return DCustom::GetCustomFromMap(this);
}

int DMap::GetContinentBonus(int regionID) const
{
    return regionID >= 0 && regionID < int(continentBonus.size()) ? continentBonus[regionID] : 0;
}

bool DMap::UseContinentLabelPosition(int regionID) const
{
    return regionID >= 0 && regionID < int(useContinentLabelPosition.size()) && useContinentLabelPosition[regionID];
}

const DMap* DMap::GetMap(int uid)
{
    return GameData::map().Find([uid](const DMap& map) { return map.uid == uid; });
}

std::shared_ptr<ZorvStoreItem> DMap::GetStoreItem() const
{
    std::shared_ptr<ZorvStoreItem> chosen;
    // A sale ends the search, otherwise the first item found is kept. If the first pack has a
    // plain item, the second none and the third one at a sale, the third is returned.
    for (const DMapPack* pack : MapPacks()) {
        auto item = DataHost::Get().GetStoreItem(*pack);
        if (item && DataHost::Get().HasActiveSale(*item)) return item;
        if (!chosen) chosen = std::move(item);
    }
    return chosen;
}

const MapPreviewColors& DMap::GetColorSet() const
{
    const auto& maps = GameData::map();
    const auto& packs = GameData::mapPack();
    auto isIn = [this](auto... chosen) { return (IncludedWithMapPack(chosen) || ...); };
    auto isOne = [this](auto... chosen) { return ((this == chosen) || ...); };
    // The first match wins, so the order counts: a map in both the pirate and the winter pack gets
    // Parchment.
    if (isIn(packs.mapPack_zombie(), packs.mapPack_pirates(), packs.mapPack_empires()))
        return MapPreviewColors::Parchment;
    if (isOne(maps.asia(), maps.americaCentral(), maps.classicAdvanced())) return MapPreviewColors::Parchment;
    if (isIn(packs.mapPack_winter()) || isOne(maps.frozenClassic())) return MapPreviewColors::Icy;
    if (isIn(packs.mapPack_fantasy(), packs.mapPack_fantasy2())) return MapPreviewColors::Fantasy;
    if (isIn(packs.mapPack_enchantedRealm())) return MapPreviewColors::EnchantedRealms;
    if (isIn(packs.mapPack_lostCities(), packs.mapPack_castles())) return MapPreviewColors::Ancient;
    if (isIn(packs.mapPack_scifiLunar())) return MapPreviewColors::SciFi;
    return MapPreviewColors::Default;
}
