#pragma once
#include "Projection.h"

// A board's walls in board units, cut where their gates are.
struct Walls {
    std::vector<std::vector<glm::dvec2>> lines; // whole, as if all gates were closed
    std::vector<BoardSource::Stroke> pieces, gates;

    Walls(const BoardSource& board, const Projection& projection);
};
