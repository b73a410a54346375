#include "map/TerritorySheet.h"
#include "engine/scene/Resources.h"
#include <filesystem>

void TerritorySheet::Show(const MapInfo& map)
{
    if (map.id == _mapID) return;
    _sprites.clear();
    _sheet.reset();
    _picture = {};
    _mapID = map.id;
    const std::string file = Resources::Root() + "/boards/" + map.id + "_territories.png";
    if (std::filesystem::exists(file)) _picture = std::async(std::launch::async, Picture::Load, file);
}

Sprite* TerritorySheet::GetSprite(const MapTerritoryInfo& territory)
{
    if (_picture.valid()) _sheet = std::make_unique<Texture>(_picture.get());
    const MapRect& place = territory.spriteRect;
    if (!_sheet || (place.width == 0 && place.height == 0)) return nullptr;
    std::unique_ptr<Sprite>& sprite = _sprites[territory.id];
    if (!sprite)
        sprite = std::make_unique<Sprite>(territory.name, *_sheet, glm::vec2(place.x, place.y),
                                          glm::vec2(place.width, place.height));
    return sprite.get();
}
