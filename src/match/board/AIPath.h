#pragma once
#include "match/board/TerritoryList.h"

// A chain of linked territories, the source first.
class AIPath {
public:
    explicit AIPath(TerritoryList path); // not empty

    TerritoryList path;
    float distance = 0; // along the places of the territories; CompressPath leaves it as it was

    int steps() const { return int(path.size()); } // the source counts
    Territory* last() const { return path.back(); }

    void Add(Territory* country);
    void CompressPath(); // takes the shortcuts that the board offers
};
