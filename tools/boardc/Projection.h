#pragma once
#include "BoardSource.h"
#include "HomeView.h"
#include "Provinces.h"

// Puts the coast and the author's places on the board: flat, with room where the board needs it.
class Projection {
public:
    Projection(const BoardSource& board, const std::vector<Land>& coast, const Provinces& provinces);

    std::vector<Land> Coast() const;
    const HomeView& View() const { return _view; }
    glm::dvec2 Place(glm::dvec2 point) const;                                  // moved with the island it lies on
    glm::dvec2 See(glm::dvec2 point) const { return Stretch(Flatten(point)); } // in the home view

private:
    struct Push { // moves land away from a place, or towards it when below 0
        glm::dvec2 middle;
        double radius, growth;
    };
    glm::dvec2 SeeFromAbove(glm::dvec2 point) const;
    glm::dvec2 Even(glm::dvec2 point, size_t firstRound = 0) const;
    void FindPushes(const Provinces& provinces);
    void Fit(const Provinces& provinces);
    glm::dvec2 Flatten(glm::dvec2 point) const;
    glm::dvec2 Stretch(glm::dvec2 point) const;
    glm::dvec2 Move(glm::dvec2 point, int islands) const;
    glm::dvec2 Roughen(glm::dvec2 point) const;
    int GetIslands(const Land& land) const; // the group that a piece of land belongs to, or -1

    const BoardSource& _board;
    const std::vector<Land>& _coast;
    const HomeView& _view;
    std::vector<int> _islands;              // by piece of land
    std::vector<std::vector<Push>> _pushes; // round by round, those that even out the provinces
    glm::dvec2 _middle{0}, _move{0};        // from the globe into the home view
    double _scale = 1;
};
