#pragma once
#include "Board.h"
#include "geometry/BoardGeometry.h"

// Makes the meshes of a board from its borders.
class Mesher {
public:
    explicit Mesher(const Board& board) : _board(board) {}
    BoardGeometry Build() const;

private:
    std::unique_ptr<Mesh> Fill(const std::vector<Ring>& rings, glm::dvec2 origin, float height, float tone,
                               bool hasWalls) const;
    std::unique_ptr<Mesh> Shape(const Board::Territory& territory) const;
    std::unique_ptr<Mesh> Bridge(const std::vector<glm::dvec2>& path, glm::dvec2 away) const;

    const Board& _board;
};
