#pragma once
#include "engine/text/FontFace.h"

// Turns a glyph into distances from its edge, from which outlines and shadows of any width are drawn.
class DistanceField {
public:
    // The glyph was rendered larger by the factor. Distances reach as far as the spread, in pixels of the result.
    static void Make(const FontFace::Cover& glyph, int factor, float spread, FontFace::Cover& field);
};
