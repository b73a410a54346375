#pragma once
#include "data/MapPreviewColors.h"
#include <glm/vec4.hpp>

// Named colours of the interface.
class Colors {
public:
    // Buttons and their outlines.
    struct UI {
        static const glm::vec4 Red, RedOutline, Blue, BlueOutline, Green, GreenOutline, Yellow, YellowOutline, Gold,
            GoldOutline;
    };

    // The preview of a map, in the map pack's colours.
    struct MapPreview : MapPreviewColors {
        using ColorSet = MapPreviewColors;
        static const glm::vec4 SelectedBorder, SelectedShadow;
    };
};
