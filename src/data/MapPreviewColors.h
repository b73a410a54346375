#pragma once
#include <glm/vec4.hpp>

// The colours around the preview of a map.
struct MapPreviewColors {
    glm::vec4 Header, Fade, Footer, Border, Shadow;

    static const MapPreviewColors Default, Parchment, Icy, Fantasy, Ancient, SciFi, EnchantedRealms;
};
