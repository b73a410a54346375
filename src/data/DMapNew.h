#pragma once
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <span>
#include <string_view>

// How a map was first set up.
class DMapNew {
public:
    static constexpr std::string_view labels[] = {
        "string id",
        "int uid",
        "string theme",
        "Color backgroundColor",
        "Color cameraPathColor",
        "float outlineThickness",
        "bool waveEnabled",
        "float mapRotation",
        "Vector2 mapScale",
        "string displayName",
        "string shortDisplayName",
        "string description",
        "int[] progressiveCards",
        "int jokerCards",
        "string regions",
        "string territories",
    }; // of the columns, with what each holds

    std::string_view id;
    int uid = 0;
    std::string_view theme;
    glm::vec4 backgroundColor{0}, cameraPathColor{0};
    float outlineThickness = 0;
    bool waveEnabled = false;
    float mapRotation = 0;
    glm::vec2 mapScale{0};
    std::string_view displayName, shortDisplayName, description; // keys of its texts
    std::span<const int> progressiveCards;                       // what one card trade after the other is worth
    int jokerCards = 0;
    std::string_view regions, territories; // its other sheets
};
