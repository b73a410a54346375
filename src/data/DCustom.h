#pragma once
#include "data/DGame.h"

// A game on one map with the options that the player chooses. Every map has one.
class DCustom : public DGame {
public:
    std::string_view storeThumbnail;

    bool IsFree() const override; // to play for a while without owning the map

    static const DCustom* GetCustomFromMap(const DMap* map);
};
