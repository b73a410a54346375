#pragma once
#include "Board.h"
#include "engine/drawing/Picture.h"

// The shapes of all territories on one sheet, white, each in a square of its own.
class Silhouettes {
public:
    static constexpr int size = 128;
    static glm::ivec2 GetPlace(int id, int count); // the lower left corner of its square
    static Picture Draw(const Board& board);
};
