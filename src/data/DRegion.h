#pragma once
#include <string_view>

// A continent as it was first drawn.
class DRegion {
public:
    std::string_view id, displayName;
    int troopBonus = 0;
    bool useLabelPosition = false;
};
