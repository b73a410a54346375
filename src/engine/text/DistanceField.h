#pragma once
#include "engine/text/FontFace.h"

// Turns a glyph into distances from its edge, from which outlines and shadows of any width are drawn.
class DistanceField {
public:
    // Distances reach as far as the spread, in pixels: 0.5 on the edge, 1 and 0 so far inside and outside.
    static void Make(const std::vector<FontFace::Edge>& outline, float spread, FontFace::Cover& field);
};
