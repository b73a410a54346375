#pragma once
#include "Board.h"
#include "engine/Picture.h"

// Draws a board as the game shows it: land as a raised body lit from the upper left, water that is light at the coasts.
class BoardPainter {
public:
    BoardPainter(const Board& board, glm::dvec2 low, glm::dvec2 high, double scale);

    Picture Draw() const; // land in the continents' colours

private:
    void RaiseLand(const Board& board);
    void RaiseMountains(const BoardSource::Stroke& range);
    glm::vec3 GetWater(int cell) const;
    glm::vec3 GetLand(int cell) const;

    GridFrame _frame;
    Cells<float> _land;             // share of the cell that is land
    Cells<glm::vec3> _colors;       // of the territories, mixed where they meet
    Cells<float> _toCoast, _toLand; // from land to the water, from water to the land
    Cells<float> _toBorder, _toContinent; // from land to the next territory, to the next continent
    Cells<float> _height, _mountains, _shadow;
};
