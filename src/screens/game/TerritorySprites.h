#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Asset.h"
#include "match/MapInfo.h"
#include <map>
#include <memory>
#include <string>

// The shapes of the territories on cards, cut from the sheet of the map that is played.
class TerritorySprites {
public:
    Sprite* Get(const MapTerritoryInfo& territory); // or none

private:
    std::string _map; // whose sheet it is
    Asset<Texture> _sheet;
    std::map<int, std::unique_ptr<Sprite>> _sprites; // by the territory's id
};
