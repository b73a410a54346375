/*
 * Links maps to their custom games by row address, so a copied map would find none.
 */
#include "data/DCustom.h"
#include "data/DataHost.h"
#include "data/GameData.h"

bool DCustom::IsFree() const
{
    return DataHost::Get().IsFreeMap(map->id);
}

const DCustom* DCustom::GetCustomFromMap(const DMap* map)
{
    return map ? GameData::custom().Find([map](const DCustom& game) { return game.map == map; }) : nullptr;
}
