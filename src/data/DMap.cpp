#include "data/DMap.h"
#include "data/GameData.h"
#include "engine/Log.h"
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
    return std::ranges::find(MapPacks(), mapPack) != MapPacks().end();
}

bool DMap::IsReward() const
{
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
