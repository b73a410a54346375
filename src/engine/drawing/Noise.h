#pragma once
#include "engine/drawing/Picture.h"

// Soft random hills, for surfaces: they repeat after `period` units without a seam.
class Noise {
public:
    static float At(glm::vec2 place, int period = 1 << 20, unsigned seed = 0); // one hill a unit, -1 to 1
    // With ever smaller ones on them.
    static float Hills(glm::vec2 place, int octaves, int period = 1 << 20, unsigned seed = 0);
    // A picture that tiles; each channel has hills of its own, half the range up and down.
    static Picture Tile(int pixels, int hills, int octaves);
    // A picture that tiles, of `across` times as many uneven cells, as floes or cracked ground. Red: how far the cell's
    // edge is; green and blue: two random values of the cell; alpha: how far its middle is.
    static Picture Cells(int pixels, int across);
};
