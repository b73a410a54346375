#include "map/TerritorySheet.h"
#include "engine/scene/Resources.h"
#include <filesystem>

void TerritorySheet::Show(const MapInfo& map)
{
    if (map.id == _mapID) return;
    _sprites.clear();
    _sheet.reset();
    _mapID = map.id;
    const std::string file = Resources::Root() + "/boards/" + map.id + "_territories.png";
    if (std::filesystem::exists(file)) _sheet = std::make_unique<Texture>(Picture::Load(file));
}

Sprite* TerritorySheet::GetSprite(const MapTerritoryInfo& territory)
{
    const MapRect& place = territory.spriteRect;
    if (!_sheet || (place.width == 0 && place.height == 0)) return nullptr;
    std::unique_ptr<Sprite>& sprite = _sprites[territory.id];
    if (!sprite)
        sprite = std::make_unique<Sprite>(territory.name, *_sheet, glm::vec2(place.x, place.y),
                                          glm::vec2(place.width, place.height));
    return sprite.get();
}
