/*
 * Builds docks, slipways, stone bridges and boats from strokes, which are lines with a width.
 * Docks and bridges are built segment by segment, while slipways and boats use just the first and
 * last point of their line. Each method makes a Spot along the stroke and lays faces over one
 * another from the bottom up; docks, slipways and bridges also pass their ground to Take before
 * drawing. Points that give a direction must differ, as normalize can't turn a zero vector into
 * one.
 */
#include "../Lines.h"
#include "Places.h"
#include <algorithm>

using glm::dvec2;

// Planks across, and posts to moor at.
void Places::BuildDock(const BoardSource::Stroke& dock)
{
    const double half = dock.width / 2 - 0.3;
    for (size_t i = 0; i + 1 < dock.line.size(); i++) {
        const dvec2 a = dock.line[i], b = dock.line[i + 1];
        const Spot spot{a, glm::normalize(b - a)};
        // Longer by half the width, so that the planks of two segments overlap where the dock
        // bends.
        const double length = glm::distance(a, b) + half;
        Take({(a + b) / 2.0, spot.along}, {length / 2, half + 1});
        // This dark ground shows through the gaps of 0.3 that planks of 1.6 leave in steps of 1.9.
        Face(Low, spot, {0, -half}, {length, half}, 0.7f);
        for (double at = 0; at < length - 1; at += 1.9)
            Face(Low, spot, {at, -half + Between(0, 0.5)}, {at + 1.6, half - Between(0, 0.5)},
                 float(Between(0.98, 1.16)));
        for (double at = 5; at < length; at += 11)
            for (double side : {-half, half}) {
                CastRoundShadow(High, spot.To({at, side}), 0.9, 1.6);
                Disc(High, spot.To({at, side}), 0.9, 0, 1.25f, 0.2f);
            }
    }
}

// Where a ship stands on its stocks, at the upper end of a ramp of planks that leads into the water.
void Places::BuildSlipway(const BoardSource::Stroke& slipway)
{
    const dvec2 top = slipway.line.front(), along = glm::normalize(slipway.line.back() - top);
    const double length = glm::distance(top, slipway.line.back()), half = slipway.width / 2 - 0.3;
    const Spot spot{top, along};
    Take({spot.To({length / 2, 0}), along}, {length / 2 + 2, half + 2});
    Face(Ground, spot, {0, -half}, {length + half, half}, 0.72f);
    for (double at = 0; at < length + half - 2; at += 2.6)
        Face(Ground, spot, {at, -half}, {at + 2.1, half}, 1.1f - 0.35f * float(at / (length + half)));
    for (double side : {-half * 0.45, half * 0.45})
        Face(Ground, spot, {0, side - 0.5}, {length + half, side + 0.5}, 1.2f);
    // The hull is planked up to its middle; before that its ribs show.
    const double stern = length * 0.06, bow = length * 0.66, wide = half * 1.25;
    const Ring hull = GetBoat(spot.To({stern, 0}), spot.To({bow, 0}), wide);
    CastShadow(Low, {spot.To({(stern + bow) / 2, 0}), along}, {(bow - stern) * 0.42, wide * 0.4}, 3);
    constexpr auto wood = Shape::Color::Earth;
    _layers[Low].faces.push_back({hull, {}, 0, 0, 0.62f, 0, 0, wood});
    // The dark inside lies on the hull and leaves its edge as a rim; the ribs and then the keel go
    // on top.
    _layers[Low].faces.push_back(
        {GetBoat(spot.To({stern + 1, 0}), spot.To({bow - 2, 0}), wide - 2), {}, 0, 0, 0.36f, 0, 0, wood});
    for (double at = stern + 2; at < bow - 4; at += 2.8) {
        const double share = (at - stern) / (bow - stern);
        // The ribs follow the narrowing bow: from a share of 0.6 on they shrink, at 0.8 to 0.7 of
        // half the width, so 3.5 for a hull 10 wide.
        const double reach = wide / 2 * (share > 0.6 ? 1 - 1.5 * (share - 0.6) : 0.9);
        Face(Low, spot, {at, -reach}, {at + 1.1, reach}, 0.85f, wood);
    }
    Face(Low, spot, {stern, -0.6}, {bow - 1, 0.6}, 1.0f, wood);
}

// A paved way between two parapets, on piers that stand in the water.
void Places::BuildStoneBridge(const BoardSource::Stroke& bridge)
{
    constexpr auto stone = Shape::Color::Masonry;
    const double half = bridge.width / 2 - 0.2;
    for (size_t i = 0; i + 1 < bridge.line.size(); i++) {
        const dvec2 a = bridge.line[i], b = bridge.line[i + 1];
        // Half the length, since this spot lies in the middle of the segment and not at its start,
        // as on a dock.
        const double length = glm::distance(a, b) / 2;
        const Spot spot{(a + b) / 2.0, glm::normalize(b - a)};
        Take(spot, {length + 2, half + 1.5});
        CastShadow(Low, spot, {length, half}, 1.5);
        Face(Low, spot, {-length, -half}, {length, half}, 1.1f, stone);
        // The way is 1.2 narrower on both sides, so what stays visible of the stone below forms
        // the parapets. It runs 1 beyond the ends and so covers the joint with the next segment.
        Face(Low, spot, {-length - 1, -half + 1.2}, {length + 1, half - 1.2}, 0.86f, Shape::Color::Earth);
        for (double at = -length + 3; at < length; at += 6) // paving
            Face(Low, spot, {at, -half + 1.2}, {at + 0.5, half - 1.2}, 0.74f, Shape::Color::Earth);
        for (double side : {-half, half - 1.2})
            for (double at : {-length, -length / 3, length / 3, length})
                Face(Low, spot, {at - 1.5, side - 0.4}, {at + 1.5, side + 1.6}, 1.2f, stone);
    }
}

// Rowed when it is small; larger ones have sails.
void Places::BuildBoat(const BoardSource::Stroke& boat)
{
    constexpr auto wood = Shape::Color::Earth, cloth = Shape::Color::Masonry;
    const dvec2 stern = boat.line.front(), bow = boat.line.back(), along = glm::normalize(bow - stern);
    const double length = glm::distance(stern, bow), half = boat.width / 2, rail = std::min(1.0, half * 0.25);
    const Spot spot{stern, along};
    // Draws the outline smaller by less at the stern and the sides but by twice that at the bow.
    // Calls have to go from the outside in, as each covers the middle of the one before.
    const auto hull = [&](double less, float light) {
        _layers[Low].faces.push_back(
            {GetBoat(spot.To({less, 0}), spot.To({length - less * 2, 0}), boat.width - 2 * less),
             {},
             0,
             0,
             light,
             0,
             0,
             wood});
    };
    // Beyond its edge, so that no water shows there.
    _layers[Low].faces.push_back(
        {GetBoat(spot.To({-1, 0}), spot.To({length + 1, 0}), boat.width + 2), {}, 0, 0, 0.5f, 0, 0, wood});
    hull(0.4, 0.72f);
    // What the first hull shows around this one is the rail. Small boats are dark inside, with
    // benches across; large ones have a bright deck.
    hull(0.4 + rail, length < 26 ? 0.42f : 0.92f);
    if (length < 26) {
        for (double at : {0.25, 0.45, 0.65})
            Face(Low, spot, {length * at, -half * 0.75}, {length * at + 1.2, half * 0.75}, 0.9f, wood);
        return;
    }
    for (double at = -half + 2; at < half - 1; at += 1.6)
        Face(Low, spot, {length * 0.1, at}, {length * 0.7, at + 0.3}, 0.78f, wood);
    Face(Low, spot, {1.5, -half * 0.6}, {length * 0.17, half * 0.6}, 1.06f, wood); // the raised deck at the stern
    for (double at : {0.32, 0.62}) {
        const Spot mast{spot.To({length * at, 0}), along};
        const double reach = half * (at < 0.5 ? 0.94 : 0.8);
        CastShadow(High, mast, {1.4, reach * 0.9}, 3.5);
        // Four strips, each moved 0.9 forward, 0.35 shorter at both ends and brighter than the
        // last, from 0.98 to 1.25, look like a bulging sail. The yard comes after them to lie on
        // top.
        for (int i = 0; i < 4; i++) // the wind stands in the sail
            Face(High, mast, {-0.8 + i * 0.9, -reach + i * 0.35}, {0.8 + i * 0.9, reach - i * 0.35},
                 0.98f + 0.09f * float(i), cloth);
        Face(High, mast, {-1.3, -reach - 0.4}, {-0.6, reach + 0.4}, 0.5f, wood);
    }
}
