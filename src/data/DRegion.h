#pragma once
#include <string_view>

// A continent as it was first drawn.
class DRegion {
public:
    static constexpr std::string_view labels[] = {"string id", "string displayName", "int troopBonus",
                                                  "bool useLabelPosition"}; // of the columns, with what each holds

    std::string_view id, displayName;
    int troopBonus = 0;
    bool useLabelPosition = false;
};
