/*
 * Computes how bright the floor of a land is at one point, as a factor around 1 that depends on
 * the kind of floor. The point is first turned into the land's own frame, and patterns are then
 * made from joints, which repeat, and tones, which stay the same over one tile or board. Line
 * widths are weighed against the pixel size, so that thin lines fade instead of flickering when a
 * pixel is large. A kind that matches no branch gives 1.
 */
#include "../Lines.h"
#include "../Roughness.h"
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// What covers the ground.

float Places::GetFloor(int owner, dvec2 point, double pixel) const
{
    // The test for a negative owner has to come first, since the second one uses it as an index.
    if (owner < 0 || _lands[owner].built->floor.empty()) return 1;
    const Land& land = _lands[owner];
    const dvec2 way = Turn(land.turn), from = point - land.middle;
    const dvec2 at(glm::dot(from, way), way.x * from.y - way.y * from.x);
    // How much of a pixel a joint covers that comes back after each step.
    const auto joint = [&](double place, double step, double width) {
        const double away = std::abs(place / step - std::round(place / step)) * step;
        // Never more than width / pixel, the share that a line thinner than a pixel can fill. On a
        // joint of width 0.4, a pixel of 0.2 gives 1, while one of 0.8 gives 0.5 and not 0.75.
        return std::clamp((width / 2 - away) / pixel + 0.5, 0.0, std::min(1.0, width / pixel));
    };
    const auto tone = [&](dvec2 part) { return GetRoughness(glm::floor(part) * 0.71 + 0.37, 1, 251); };
    const std::string& kind = land.built->floor;
    double light = 1;
    if (kind == "court" || kind == "track") { // lines beside the border, or lanes around the middle
        const GridFrame& frame = _board.ground.Frame();
        const dvec2 place = (point - frame.corner) / frame.cell - 0.5, in = glm::fract(place);
        // The blend below also reads the cell to the right and the two in the next row, up to cell
        // + width + 1; this limit keeps that within Count() - 1.
        const int cell = std::clamp(frame.At(int(place.x), int(place.y)), 0, frame.Count() - frame.width - 2);
        const Cells<float>& room = _board.room;
        const double away = glm::mix(glm::mix(room[cell], room[cell + 1], in.x),
                                     glm::mix(room[cell + frame.width], room[cell + frame.width + 1], in.x), in.y);
        const auto line = [&](double from) { return std::clamp((0.55 - std::abs(from)) / pixel + 0.5, 0.0, 1.0); };
        double lines = line(away - 9);
        if (kind == "track")
            lines = std::max({lines, line(away - 14), line(away - 19), line(away - 24)});
        else if (away > 9)
            lines = std::max({lines, line(at.x), line(glm::length(at) - 18)});
        return float(0.96 + 0.24 * lines);
    }
    if (kind == "tiles") {
        constexpr double size = 6;
        const dvec2 tile = glm::floor(at / size);
        // Without abs, fmod would give -1 for odd sums below zero, and the chequered pattern would
        // break there: tile (-2, 1) has to count as odd.
        light = (std::fmod(std::abs(tile.x + tile.y), 2) == 1 ? 1.03 : 0.965) + 0.025 * tone(at / size);
        light -= 0.10 * std::max(joint(at.x, size, 0.4), joint(at.y, size, 0.4));
    } else if (kind == "boards") {
        // Shifting each row by another 9.7 staggers the ends of the boards: row 0 has one at x =
        // 24, row 1 at 14.3.
        const double row = std::floor(at.y / 3.6), shift = at.x + 9.7 * row;
        light = 1 + 0.07 * tone({shift / 24, row + 0.5});
        light -= 0.16 * std::max(joint(at.y, 3.6, 0.45), joint(shift, 24, 0.45));
    } else if (kind == "slabs") {
        const double row = std::floor(at.y / 7), shift = at.x + (std::fmod(std::abs(row), 2) == 1 ? 6 : 0);
        light = 1 + 0.05 * tone({shift / 12, row + 0.5});
        light -= 0.12 * std::max(joint(at.y, 7, 0.5), joint(shift, 12, 0.5));
    } else if (kind == "fields") { // strips of a few crops, ploughed along or across
        const dvec2 bent = at + 7.0 * dvec2(GetRoughness(point / 44.0, 2, 263), GetRoughness(point / 44.0, 2, 265));
        // The length depends on the strip alone, so that points in the same strip agree on where
        // its plots end.
        const double strip = std::floor(bent.y / 21), length = 40 + 17 * GetRoughness({strip * 0.71, 0.4}, 1, 267);
        const double row = bent.x + 17 * strip;
        const double crop = GetRoughness(dvec2(std::floor(row / length), strip) * 0.71 + 0.37, 1, 253);
        light = 1 + 0.22 * crop - 0.06 * joint(crop > 0 ? bent.x : bent.y, 2.7, 1.1);
        light -= 0.10 * std::max(joint(bent.y, 21, 1.2), joint(row, length, 1.2));
    } else if (kind == "terraces") { // they go down towards the viewer, each held by a wall
        constexpr double step = 9;
        // Taken from point and not from at, so the steps keep their direction however the land is
        // turned. share climbs from 0 to 1 within a step: up = 20 lies 2 above the wall at 18 and
        // has a share of 0.22.
        const double up = point.y + 11 * GetRoughness(point / 70.0, 2, 255), share = up / step - std::floor(up / step);
        light = 0.95 + 0.10 * share - 0.34 * joint(up, step, 1.5) + 0.22 * joint(up - 1.5, step, 1.1);
    } else if (kind == "sand") { // rippled by wind and tides
        const double ripple = point.y + 0.4 * point.x + 16 * GetRoughness(point / 38.0, 3, 257);
        // The ripples have full strength up to a pixel of 0.5 and are gone from 1.5 on, where they
        // would be too fine to draw.
        light = 1.03 + 0.035 * std::sin(ripple * 1.1) * std::clamp(1.5 - pixel, 0.0, 1.0);
    } else if (kind == "grating") {
        light = 0.92 + 0.12 * std::max(joint(at.x, 2.4, 0.8), joint(at.y, 4.8, 0.8));
        light += 0.08 * std::max(joint(at.x, 24, 1.2), joint(at.y, 24, 1.2));
    }
    return float(light);
}
