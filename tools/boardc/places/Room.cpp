/*
 * Answers whether a rectangle fits on a land, marks its cells as taken, and lays out rows, grids
 * and quarters of such rectangles. The layouts share _isTaken with everything else that is built:
 * they test a place, take it, and only then call the given builder with its spot and half size. A
 * spot's along must have length one, since To and Take both measure with it.
 */
#include "../Lines.h"
#include "../Roughness.h"
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// Where there is room for things, and how they stand beside each other.

bool Places::IsFree(const Land& land, const Spot& spot, dvec2 half, double margin) const
{
    const GridFrame& frame = _board.ground.Frame();
    // Samples lie at most 0.7 apart, edges included: a half size of 2 by 1 gives 7 by 4 points.
    // Both halves must be above zero, as the loop divides by parts.
    const dvec2 parts = glm::ceil(half * 2.0 / 0.7);
    for (int y = 0; y <= int(parts.y); y++) {
        for (int x = 0; x <= int(parts.x); x++) {
            const int cell = frame.At(spot.To((dvec2(x, y) / parts * 2.0 - 1.0) * half));
            // The test for a point off the board must come first, because the others use the cell
            // as an index.
            if (cell < 0 || _isTaken[cell] || _board.ground.Owners()[cell] != land.owner || _board.room[cell] < margin)
                return false;
        }
    }
    return true;
}

bool Places::IsInside(const Land& land, const Spot& spot, dvec2 half, double margin) const
{
    const auto isInside = [&](double x, double y) {
        const int cell = _board.ground.Frame().At(spot.To(half * dvec2(x, y)));
        return cell >= 0 && _board.ground.Owners()[cell] == land.owner && _board.room[cell] > margin;
    };
    return isInside(-1, -1) && isInside(1, -1) && isInside(-1, 1) && isInside(1, 1);
}

void Places::Take(const Spot& spot, dvec2 half)
{
    const GridFrame& frame = _board.ground.Frame();
    const double reach = glm::length(half);
    frame.EachIn(spot.at - reach, spot.at + reach, [&](int cell) {
        const dvec2 from = frame.Center(cell) - spot.at;
        // This undoes Spot::To. The comparison below is strict, so a half size of zero takes
        // nothing.
        const dvec2 local(glm::dot(from, spot.along), spot.along.x * from.y - spot.along.y * from.x);
        if (std::abs(local.x) < half.x && std::abs(local.y) < half.y) _isTaken[cell] = true;
    });
}

bool Places::Claim(const Land& land, const Spot& spot, dvec2 half, double margin)
{
    if (!IsFree(land, spot, half, margin)) return false;
    Take(spot, half);
    return true;
}

Places::Spot Places::GetSpot(const Land& land, int cell) const
{
    const GridFrame& frame = _board.ground.Frame();
    const dvec2 point = frame.Center(cell);
    const auto room = [&](dvec2 away) {
        const int other = frame.At(point + away);
        if (other < 0) return 0.0;
        return _board.ground.Owners()[other] == land.owner ? double(_board.room[other]) : -double(_board.room[other]);
    };
    dvec2 inward(0);
    // Sixteen samples on two circles pull towards roomy cells of the same land and push away from
    // foreign ones; their sum points away from the border.
    for (double reach : {4.0, 8.0})
        for (int i = 0; i < 8; i++) inward += Turn(i * M_PI / 4) * room(reach * Turn(i * M_PI / 4));
    // On a board that is not wild, things stand only along the axes.
    if (_board.source.wild == 0)
        inward = std::abs(inward.x) > std::abs(inward.y) ? dvec2(inward.x, 0) : dvec2(0, inward.y);
    inward = glm::length(inward) < 1e-6 ? dvec2(0, 1) : glm::normalize(inward);
    // Turned so that the spot's y axis, (-along.y, along.x), comes out as inward.
    return {point, {inward.y, -inward.x}};
}

void Places::SetRow(const Land& land, const Row& row, const Build& build, const Build& buildLane)
{
    std::vector<std::pair<double, int>> places; // by the direction from the middle
    const GridFrame& frame = _board.ground.Frame();
    const double start = Between(0, 6);
    for (int cell : land.cells) {
        if (std::abs(_board.room[cell] - row.inside) > 0.4) continue;
        const dvec2 from = frame.Center(cell) - land.middle;
        // The angle less start can fall to about -9.1; adding two full turns keeps it positive, so
        // fmod gives a value from 0 up to a full turn.
        places.emplace_back(std::fmod(std::atan2(from.y, from.x) + 4 * M_PI - start, 2 * M_PI), cell);
    }
    std::ranges::sort(places);
    const auto getSize = [&](bool isLane) {
        return dvec2(isLane ? Between(row.lane.x, row.lane.y) : Between(row.least.x, row.most.x),
                     Between(row.least.y, row.most.y));
    };
    // Counts what may still stand before the next lane. A run of 3 places three things, then a
    // lane, and starts anew; the default of 1e9 practically never reaches one.
    double left = Between(row.run.x, row.run.y);
    dvec2 size = getSize(false);
    for (const auto& [direction, cell] : places) {
        if (_isTaken[cell]) continue;
        const Spot spot = GetSpot(land, cell);
        // A size that does not fit here is kept and tried again at the next cell.
        if (!IsFree(land, spot, size / 2.0, std::max(2.2, row.inside - row.most.y / 2 - 1))) continue;
        const bool isLane = left <= 0;
        Take(spot, size / 2.0 + dvec2(isLane ? 0 : row.gap, 0.3));
        if (!isLane) build(spot, size / 2.0);
        // Without a builder the lane still takes its cells and stays open.
        if (isLane && buildLane) buildLane(spot, size / 2.0);
        left = isLane ? Between(row.run.x, row.run.y) : left - 1;
        size = getSize(left <= 0);
    }
}

void Places::SetGrid(const Land& land, dvec2 half, dvec2 step, double margin, const Build& build)
{
    const int count = int(2 * land.room / std::min(step.x, step.y)) + 12;
    for (int y = -count; y <= count; y++) {
        for (int x = -count; x <= count; x++) {
            Spot spot{land.middle, Turn(land.turn)};
            spot.at = spot.To(dvec2(x, y) * step);
            if (Claim(land, spot, half, margin)) build(spot, half);
        }
    }
}

// Far from the streets at the border houses stand back to back, in blocks with straight lanes.
void Places::SetQuarter(const Land& land, double margin, dvec2 lot, double empty, const Build& build)
{
    constexpr int inBlock = 3;
    constexpr double lane = 4.8;
    const int count = int(land.room * 1.6 / lot.y) + 1;
    for (int y = -count; y <= count; y++) {
        // Two rows share a block and its shift, so their houses stay back to back. Rounding must
        // go down for negative numbers too: rows -2 and -1 form block -1, where integer division
        // would put -1 into block 0.
        const double block = std::floor(y / 2.0), shift = lot.x * GetRoughness({block * 1.7, land.owner * 0.9}, 1, 261);
        for (int x = -count; x <= count; x++) {
            Spot spot{land.middle, Turn(land.turn)};
            // With lots of 10 by 8, x = 4 and y = 3 give 44.8 plus the shift, and 28.8: one lane
            // crossed each way.
            spot.at = spot.To({x * lot.x + std::floor(double(x) / inBlock) * lane + shift, y * lot.y + block * lane});
            const dvec2 half = lot * 0.5 * dvec2(Between(0.82, 0.99), Between(0.84, 0.98));
            // The lot is taken before the draw below, so an empty one stays a gap that no later
            // house fills.
            if (!Claim(land, spot, half, margin)) continue;
            if (Chance() >= empty)
                build(spot, half);
            else if (Chance() < 0.6)
                PlantTree(spot.at, Between(1.8, 2.8));
        }
    }
}
