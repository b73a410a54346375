#pragma once
#include "engine/Picture.h"

// Soft random hills, for surfaces: they repeat after `period` units without a seam.
class Noise {
public:
    static float At(glm::vec2 place, int period = 1 << 20, unsigned seed = 0); // one hill a unit, -1 to 1
    static float Hills(glm::vec2 place, int octaves, int period = 1 << 20, unsigned seed = 0); // with ever smaller ones on them
    // A picture that tiles; each channel has hills of its own, half the range up and down.
    static Picture Tile(int pixels, int hills, int octaves);
};
