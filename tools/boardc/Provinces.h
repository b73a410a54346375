#pragma once
#include "BoardSource.h"
#include "CoastFile.h"

// Which territories hold which named land. Those who name the same provinces share them.
class Provinces {
public:
    // Land without a name; provinces that nobody holds; what was water when the outlines were filled.
    static constexpr int anyone = -1, neighbours = -2, added = -3;

    // Takes away what the board leaves out, and adds its neighbours where it has any.
    Provinces(BoardSource& board, std::vector<Land>& coast);

    const std::vector<std::vector<int>>& Groups() const { return _groups; } // territories that share land
    int GetGroup(int land) const { return _lands[land]; }                   // by its place in the coast
    bool IsEmpty() const { return _groups.empty(); }

private:
    std::vector<std::vector<int>> _groups;
    std::vector<int> _lands;
};
