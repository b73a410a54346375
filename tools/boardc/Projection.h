#pragma once
#include "BoardSource.h"
#include "CoastFile.h"

// Puts the coast and the author's places on the board: flat, with room where the board needs it.
class Projection {
public:
    Projection(const BoardSource& board, const std::vector<LandRings>& coast);

    std::vector<LandRings> Coast() const;
    glm::dvec2 Place(glm::dvec2 point) const; // moved with the island it lies on

private:
    glm::dvec2 Flatten(glm::dvec2 point) const;
    glm::dvec2 Stretch(glm::dvec2 point) const;
    glm::dvec2 Move(glm::dvec2 point, int islands) const;
    glm::dvec2 Roughen(glm::dvec2 point) const;
    int GetIslands(const LandRings& land) const; // the group that a piece of land belongs to, or -1

    const BoardSource& _board;
    const std::vector<LandRings>& _coast;
    std::vector<int> _islands; // by piece of land
};
