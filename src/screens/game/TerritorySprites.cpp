/*
 * Cuts a territory's sprite from the current map's sheet when it is first asked for and keeps it
 * until another map is played, which frees every sprite handed out before.
 */
#include "screens/game/TerritorySprites.h"
#include "engine/scene/Resources.h"
#include "match/MapManager.h"

Sprite* TerritorySprites::Get(const MapTerritoryInfo& territory)
{
    const Map* map = MapManager::Map();
    if (!map) return nullptr;
    if (map->MapInfo().id != _map) {
        _map = map->MapInfo().id;
        _sprites.clear();
        _sheet = Resources::Load<Texture>("boards/" + _map + "_territories");
    }
    const glm::ivec4 place = territory.SpriteRectInt();
    // An all-zero rectangle counts as no shape, and nothing is kept for it.
    if (!_sheet || place == glm::ivec4(0)) return nullptr;
    std::unique_ptr<Sprite>& sprite = _sprites[territory.id];
    if (!sprite)
        sprite =
            std::make_unique<Sprite>(territory.name, *_sheet, glm::vec2(place.x, place.y), glm::vec2(place.z, place.w));
    return sprite.get();
}
