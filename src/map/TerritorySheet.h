#pragma once
#include "engine/drawing/Sprite.h"
#include "match/board/MapInfo.h"
#include <future>
#include <map>

// The shapes of a map's territories as white pictures, for cards and lists. One sheet holds them all; each picture is
// cut from it when it is first asked for.
class TerritorySheet {
public:
    void Show(const MapInfo& map);                        // reads its sheet, unless that is the one it has
    Sprite* GetSprite(const MapTerritoryInfo& territory); // none without a picture

private:
    std::string _mapID;
    std::future<Picture> _picture; // of the sheet, read until somebody asks for a part
    std::unique_ptr<Texture> _sheet;
    std::map<int, std::unique_ptr<Sprite>> _sprites; // by the territories' ids
};
