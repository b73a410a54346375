#pragma once
#include "Board.h"
#include "geometry/BoardGeometry.h"

// Makes the meshes of a board from its borders.
class Mesher {
public:
    Mesher(const Board& board, double zoom) : _board(board), _zoom(float(zoom)) {}
    BoardGeometry Build() const;

private:
    std::unique_ptr<Mesh> Fill(const std::vector<Ring>& rings, glm::dvec2 origin, float height, float tone,
                               bool hasWalls) const;
    std::unique_ptr<Mesh> Shape(const Board::Territory& territory) const;
    std::unique_ptr<Mesh> Bridge(const std::vector<glm::dvec2>& path, glm::dvec2 away) const;

    void Enlarge(BoardGeometry& geometry) const;

    const Board& _board;
    const float _zoom; // how much larger the finished board is
};
