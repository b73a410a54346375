#pragma once
#include "engine/drawing/Picture.h"
#include "places/Places.h"
#include <functional>

// Draws a board as the game shows it: land as a raised body lit from the upper left, water that is light at the coasts.
class BoardPainter {
public:
    // Without water only DrawLand works.
    BoardPainter(const Board& board, const Places& places, glm::dvec2 low, glm::dvec2 high, double scale,
                 bool hasWater = true);

    Picture Draw() const; // land in the continents' colours
    // The light on land: twice this, times an owner's colour, is how it looks. What has a colour of its own, as walls,
    // has an alpha down to a half.
    Picture DrawLand() const;
    // What the game draws the water from. Red: how far the coast is, from 4 units inland to 28 out; green: up to 255
    // units out; blue: what is drawn on the water.
    Picture DrawSea() const;
    // What a theme dresses the land by. Red: 0 on the plains, 1 on the mountains' crests; green: how far the water is,
    // up to 64; blue: how far the next territory is, up to 24.
    Picture DrawGround() const;

private:
    void RaiseLand(const Board& board, const Places& places);
    void RaiseMountains(const BoardSource::Stroke& range);
    void DrawCompass(glm::dvec2 middle, glm::dvec2 north, double radius);
    void DigCrater(const Places::Crater& crater);
    void DrawPlaces(const Places& places, glm::vec3 lamplight);
    void EachInside(const Shape& shape, const std::function<void(int cell, float share, glm::dvec2 point)>& call) const;
    float GetNearness(glm::dvec2 point) const; // 0 at the board's edge, 1 well inside
    glm::vec3 GetWater(int cell) const;
    glm::vec3 GetLand(int cell, glm::vec3 color) const;
    Picture DrawCells(const std::function<glm::vec3(int cell)>& getColor) const;

    glm::vec3 _deepWater, _openWater, _coastWater;
    GridFrame _frame;
    glm::dvec2 _boardLow, _boardHigh;
    Cells<float> _land;                   // share of the cell that is land
    Cells<glm::vec3> _colors;             // of the territories, mixed where they meet
    Cells<float> _toCoast, _toLand;       // from land to the water, from water to the land
    Cells<float> _toBorder, _toContinent; // from land to the next territory, to the next continent
    Cells<float> _height, _mountains, _shadow, _compass;
    Cells<float> _built, _tone; // how much of the ground is hidden; the light on what is there
    Cells<glm::vec4> _paint;    // colours that no owner changes, multiplied by their share
    Cells<int> _owners;
};
