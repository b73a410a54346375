#pragma once
#include "data/DContent.h"
#include <glm/vec4.hpp>
#include <span>

// A colour that players wear.
class DPlayerColor : public DContent {
public:
    glm::vec4 game{0}; // on the board
    glm::vec4 ui{0}, fontOutline{0}, saturation{0};
    std::span<const float> regularState,
        highlightState; // how land differs: saturation and brightness, in points of 100

    ContentItemType Category() const override { return ContentItemType::Color; }
    int Index() const; // -1 for a colour that isn't in the table
    float RegularStateSaturation() const { return regularState[0]; }
    float RegularStateBrightness() const { return regularState[1]; }
    float HighlightStateSaturation() const { return highlightState[0]; }
    float HighlightStateBrightness() const { return highlightState[1]; }

    static bool HasColor(std::string_view id);
    static const DPlayerColor* GetColor(std::string_view id, bool hasDefault); // by default red
    static const DPlayerColor* GetOriginalColor(int seat);                     // white beyond the sixth
};
