/*
 * Draws what links places on a board: roads, tubes and corridors between territories, and the
 * roads and rows of lamps that a stroke describes. BuildWays goes through the links of the
 * territories first and the borders after them, and hands a border to BuildCorridor if IsCorridor
 * agrees. BuildLamps lays its avenue with BuildRoad before it sets lamps. Each of them puts a Spot
 * on the line with a direction along it, so that the shapes are given in lengths along and across.
 */
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// Roads and tubes lead from piece to piece, corridors over the border.
void Places::BuildWays()
{
    for (const Board::Territory& from : _board.territories) {
        for (int link : from.links) {
            const Board::Territory& to = _board.territories[link];
            const std::string& ways = from.source->built.ways;
            // Both ends list the link, so the one with the lower id builds it. The two must also
            // be of the same kind.
            if (link < from.source->id || ways.empty() || ways == "corridors" || ways != to.source->built.ways)
                continue;
            const dvec2 along = glm::normalize(to.center - from.center);
            // Half the distance, as the way is measured from its middle: it runs from -length to
            // length.
            const double length = glm::distance(from.center, to.center) / 2;
            const Spot way{(from.center + to.center) / 2.0, along};
            bool isOnLand = true;
            // Tries the ground every 2 units. One sample outside the two lands, or off the grid,
            // drops the whole way.
            for (double at = -length; at < length; at += 2) {
                const int cell = _board.ground.Frame().At(way.To({at, 0}));
                const int owner = cell < 0 ? -1 : _board.ground.Owners()[cell];
                isOnLand = isOnLand && (owner == link || owner == from.source->id);
            }
            if (!isOnLand) continue;
            Take(way, {length, 3.2});
            if (ways == "roads") {
                Face(Ground, way, {-length, -1.6}, {length, 1.6}, 1.12f, Shape::Color::Owner, 1.6f);
                continue;
            }
            // A tube ends 14 short of each center, under the disc of radius 16 that is drawn there
            // later.
            const double end = length - 14, half = 2.3;
            CastShadow(Low, way, {end, half}, 2.2);
            const dvec2 side(-along.y, along.x);
            constexpr int strips = 9;
            for (int i = 0; i < strips; i++) {
                // The strip's low edge, and the place of its middle between -1 and 1. Of nine
                // strips the first leans -0.89, the fifth 0 and the last 0.89, which makes the
                // flat faces look round.
                const double low = half * (2.0 * i / strips - 1), lean = (low / half + 1.0 / strips);
                Face(Low, way, {-end, low}, {end, half},
                     GetLight(side * (lean < 0 ? -1.0 : 1.0), std::abs(lean) * 0.55));
            }
            // An end of 30 gives 3 joints to each side and one in the middle, 10 apart.
            const int joints = std::max(1, int(end / 8));
            for (int i = -joints; i <= joints; i++)
                Face(Low, way, {end * i / joints - 0.5, -half}, {end * i / joints + 0.5, half}, 0.84f);
        }
        // Once for each territory, after its links. A tube is built in the turn of its lower id,
        // so the discs at both ends come after it.
        if (from.source->built.ways != "tubes") continue;
        CastRoundShadow(Low, from.center, 16, 2);
        Disc(Low, from.center, 16, 0, 1.04f, 0.16f);
        Disc(Low, from.center, 14.4, 0, 0.88f);
    }
    for (const Borders::Line& border : _board.borders.Lines())
        if (IsCorridor(border)) BuildCorridor(border);
}

bool Places::IsCorridor(const Borders::Line& border) const
{
    constexpr double widest = 24;
    // Land without an owner has to drop out before it is used as an index.
    for (int owner : {border.left, border.right})
        if (owner < 0 || _lands[owner].built->ways != "corridors") return false;
    return std::ranges::count(_board.territories[border.left].links, border.right) &&
           glm::distance(border.points.front(), border.points.back()) < widest;
}

// A short way between two rooms, lit so that one sees it from afar.
void Places::BuildCorridor(const Borders::Line& border)
{
    constexpr double half = 11, side = 5, lamp = 2.3;
    const dvec2 from = border.points.front(), to = border.points.back(), along = glm::normalize(to - from);
    // Turned by a right angle: the corridor's length crosses the border, 11 to each side.
    const Spot spot{(from + to) / 2.0, {along.y, -along.x}};
    Take(spot, {half, side});
    CastShadow(Low, spot, {half, side}, 3);
    Face(Low, spot, {-half, -side}, {half, side}, 0.8f, Shape::Color::Slate);
    Face(Low, spot, {-half, -lamp}, {half, lamp}, 0.95f, Shape::Color::Light, 1.6f);
}

// Asphalt with a broken line in its middle.
void Places::BuildRoad(const BoardSource::Stroke& road)
{
    const double half = road.width / 2;
    for (size_t i = 0; i + 1 < road.line.size(); i++) {
        const dvec2 a = road.line[i], b = road.line[i + 1];
        const double length = glm::distance(a, b);
        const Spot spot{a, glm::normalize(b - a)};
        Take({(a + b) / 2.0, spot.along}, {length / 2, half + 1.5});
        // Reaches a quarter of the width past both ends, which fills the gap at a bend.
        Face(Ground, spot, {-half / 2, -half}, {length + half / 2, half}, 0.62f, Shape::Color::Slate);
        // On a length of 20 the dashes start at 2, 9 and 16.
        for (double at = 2; at + 3 < length; at += 7)
            Face(Ground, spot, {at, -0.35}, {at + 3.4, 0.35}, 1, Shape::Color::Masonry);
    }
}

// Lamps along a line, or on both sides of an avenue.
void Places::BuildLamps(const BoardSource::Stroke& row)
{
    constexpr double narrowest = 6, step = 8; // an avenue; from lamp to lamp
    const bool isAvenue = row.width >= narrowest;
    if (isAvenue) BuildRoad(row);
    double next = 0; // to the next lamp
    for (size_t i = 0; i + 1 < row.line.size(); i++) {
        const dvec2 a = row.line[i], b = row.line[i + 1];
        const double length = glm::distance(a, b), half = row.width / 2;
        const Spot spot{a, glm::normalize(b - a)};
        for (; next < length; next += step) {
            for (double side : isAvenue ? std::vector{-half, half} : std::vector{0.0}) {
                Disc(Low, spot.To({next, side}), 3.4, 0, 0.9f, 0, Shape::Color::Lamp, 5);
                Disc(High, spot.To({next, side}), 1.5, 0, 1.15f, 0, Shape::Color::Lamp);
            }
        }
        // Carries the rest over the bend. After a piece of 20 with lamps at 0, 8 and 16, next is
        // 24 and becomes 4, so the spacing stays 8 along the whole line.
        next -= length;
    }
}
