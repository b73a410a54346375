/*
 * Scatters trees and craters over a land by drawing random cells and dropping those that fail a
 * test, so the number of tries is only an upper limit. Both methods draw from the shared
 * generator, and the order of the draws decides the result. Trees are drawn as shapes, while
 * craters are only recorded in _craters.
 */
#include "../Roughness.h"
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// Most stand in groves, a few alone.
void Places::PlantTrees(const Land& land)
{
    // A land without cells gets no tries, so the modulo below never divides by zero. With 48000
    // cells, trees of 1 give 1000 tries and 0.25 gives 500.
    const int tries = int(double(land.cells.size()) / 4 / 12 * std::sqrt(land.built->trees));
    std::vector<dvec2> trees;
    for (int i = 0; i < tries; i++) {
        const int cell = land.cells[_random() % land.cells.size()];
        const dvec2 at = _board.ground.Frame().Center(cell);
        const double radius = Between(1.7, 3.1);
        const double grove = GetRoughness(at / 21.0, 1, 231) + 0.55 * land.built->trees;
        if (grove < 0.28 && Chance() > 0.03) continue;
        if (std::ranges::any_of(trees, [&](dvec2 other) { return glm::distance(at, other) < 3.1; })) continue;
        if (!IsFree(land, {at, {1, 0}}, dvec2(radius * 0.8), radius + 1.8)) continue;
        trees.push_back(at);
    }
    // From top to bottom, so that a crown further down covers the one behind it.
    std::ranges::sort(trees, {}, [](dvec2 at) { return -at.y; });
    for (dvec2 at : trees) PlantTree(at, Between(1.8, 3.1));
}

void Places::PlantTree(dvec2 at, double radius)
{
    CastRoundShadow(Low, at, radius * 0.9, radius * 0.8);
    const auto tone = float(Between(0.82, 0.93));
    Disc(High, at, radius, 0, tone, 0.19f);
    Disc(High, at - shadowWay * radius * 0.3, radius * 0.5, 0, tone * 1.18f, 0.1f, Shape::Color::Owner,
         float(radius * 0.5));
}

void Places::DigCraters(const Land& land)
{
    const int tries = int(double(land.cells.size()) / 4 / 90 * land.built->craters);
    std::vector<Crater> craters;
    const GridFrame& frame = _board.ground.Frame();
    for (int i = 0; i < tries; i++) {
        const int cell = land.cells[_random() % land.cells.size()];
        // The cube makes large craters rare: a draw of 0.5 gives a radius of only 4.1 in a
        // territory.
        const double size = Chance(), radius = 1.6 + (land.owner < 0 ? 30 : 20) * size * size * size;
        const dvec2 at = frame.Center(cell);
        if (_board.room[cell] < radius * 1.25 + 1.5) continue;
        if (std::ranges::any_of(craters, [&](const Crater& other) {
                return glm::distance(at, other.middle) < 1.25 * (other.radius + radius);
            }))
            continue;
        if (_isTaken[cell] || !IsFree(land, {at, {1, 0}}, dvec2(radius), 2)) continue;
        // Smaller craters leave their cells free for whatever comes later.
        if (radius > 3) Take({at, {1, 0}}, dvec2(radius));
        craters.push_back({at, radius});
    }
    _craters.insert(_craters.end(), craters.begin(), craters.end());
}
