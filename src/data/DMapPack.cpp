/*
 * Finds packs by id and collects a pack's maps from the map table, anew at each call.
 */
#include "data/DMapPack.h"
#include "data/GameData.h"

const DMapPack* DMapPack::GetMapPack(std::string_view id, bool hasDefault)
{
    const DMapPack* pack = GameData::mapPack().Item(id);
    return pack || !hasDefault ? pack : GameData::mapPack().mapPack_free();
}

std::vector<const DMap*> DMapPack::GetMaps() const
{
    return GameData::map().FindAll([this](const DMap& map) {
        const DCustom* game = map.Custom();
        // A map without a game, or whose game is hidden in this build, is left out and so not
        // counted either.
        return game && game->IsVisible() && map.IncludedWithMapPack(this);
    });
}
