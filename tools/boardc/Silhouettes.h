#pragma once
#include "Board.h"
#include "engine/Picture.h"
#include <array>

// The shapes of all territories on one sheet, white, each in a square of its own.
class Silhouettes {
public:
    static constexpr int size = 128;
    static std::array<int, 4> GetPlace(int id, int count); // x, y, width and height from the lower left
    static Picture Draw(const Board& board);
};
