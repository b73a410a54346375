#pragma once
#include <string_view>

// A territory as it was first drawn.
class DTerritory {
public:
    static constexpr std::string_view labels[] = {"string id", "string displayName", "string region",
                                                  "enum cardType"}; // of the columns, with what each holds
    enum class eCardType { Infantry = 0, Cavalry = 1, Canon = 2 };

    std::string_view id, displayName;
    std::string_view region; // the id of its continent
    eCardType cardType = eCardType::Infantry;
};
