/*
 * Reads the word in built->middle and draws what belongs at a territory's centre. BuildMiddle
 * first marks cells around the piece and its name as taken, so that whatever checks for free cells
 * later keeps off them, then hands the larger structures to the other methods. Those add nested
 * shapes from the outside in, so each smaller face covers the inside of the one before. Houses and
 * monuments go through BuildBeside, which must find a place for them first.
 */
#include "../Lines.h"
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// What stands in the middle of a territory, around the piece or beside it.

// What the piece stands on. The room for it and its name stays free in any case.
void Places::BuildMiddle(const Land& land)
{
    constexpr double pieceRoom = 16;
    const std::string& kind = land.built->middle;
    const double radius = std::min(kind == "crater" ? 44.0
                                   : kind == "pad"  ? 31.0
                                   : kind == "keep" ? 22.0
                                                    : 20.0,
                                   land.room - 4);
    const Spot spot{land.middle, kind == "keep" ? Turn(land.turn / 4) : dvec2(1, 0)};
    // Half the width of the name, estimated from its length: ten characters give 25, and from
    // thirteen on the cap of 30 holds.
    const double name = std::min(30.0, 2.3 * double(_board.territories[land.owner].source->name.size()) + 2);
    if (!land.built->houses.empty() || !land.built->inside.empty() || land.built->trees > 0 || !kind.empty()) {
        // Rectangles inscribed in one circle, turned on in steps of 15 degrees, together fill it
        // almost completely.
        for (double turn = 0; turn < M_PI / 2; turn += M_PI / 12)
            Take({land.middle, {1, 0}}, (kind.empty() ? pieceRoom : radius + 2) * Turn(turn));
        Take({land.middle - dvec2(0, 20), {1, 0}}, {name, 7});
    }
    // The corner towers reach 0.95 * 22 + 5.6 = 26.5 from the middle along each axis, so a half
    // size of 28 covers them.
    if (kind == "keep") Take(spot, dvec2(radius + 6));
    if (kind == "square" || kind == "well" || kind == "fountain") {
        Disc(Ground, land.middle, radius, 0, 1.09f, 0, Shape::Color::Owner, 2);
        for (double ring = 13; ring < radius; ring += 2.6) Disc(Ground, land.middle, ring, ring - 0.5, 0.95f);
    }
    if (kind == "well" || kind == "fountain" || kind == "statue" || kind == "church" || kind == "pagoda")
        BuildBeside(land, kind);
    // DigCraters compares distances only among the craters it digs itself; the cells taken above
    // are what keeps them out of this one.
    if (kind == "crater") _craters.push_back({land.middle, radius * 0.85});
    if (kind == "carpet") LayCarpet(land);
    if (kind == "tower") BuildTower(land.middle, radius);
    if (kind == "keep") BuildKeep(land, spot, radius);
    if (kind == "pad") BuildPad(land.middle, radius);
}

void Places::LayCarpet(const Land& land)
{
    // Both halves lose one unit at a time until the corners lie far enough inside. At 18 by 11 the
    // shrinking stops, and the carpet is laid even if it still does not fit.
    dvec2 half(32, 25);
    const Spot carpet{land.middle - dvec2(0, 3), Turn(land.turn)};
    while (half.x > 18 && !IsInside(land, carpet, half, 12)) half -= 1.0;
    Face(Ground, carpet, -half, half, 0.78f);
    Face(Ground, carpet, -half + 1.6, half - 1.6, 1.14f);
    Face(Ground, carpet, -half + 2.6, half - 2.6, 0.84f);
    for (double side : {-half.x, half.x}) // its fringe
        for (double at = -half.y; at < half.y; at += 1.6)
            Face(Ground, carpet, {side - 1, at}, {side + 1, at + 0.7}, 1.1f);
}

void Places::BuildTower(dvec2 middle, double radius)
{
    constexpr double wall = 4.4;
    CastRoundShadow(High, middle, radius, 8);
    Disc(High, middle, radius, 0, 0.84f, 0.2f, Shape::Color::Masonry);
    Disc(High, middle, radius - 1.2, 0, 0.86f, 0.06f, Shape::Color::Masonry);
    Disc(High, middle, radius - wall, 0, 0.74f);
    // The lit floor is 0.9 smaller and moved 0.9 along the shadow, so it touches the wall at the
    // lower right and leaves a dark crescent at the upper left, where the wall shades the floor.
    Disc(High, middle + shadowWay * 0.9, radius - wall - 0.9, 0, 0.98f);
    Battle(middle, radius, Shape::Color::Masonry);
}

// A square tower with a round one at each corner.
void Places::BuildKeep(const Land& land, const Spot& spot, double radius)
{
    dvec2 half(radius * 0.95);
    while (half.x > 14 && !IsInside(land, spot, half, 8)) half -= 0.5;
    // The wall gives way before the yard does: with half sizes from 16 to 19.5 the yard keeps
    // 13.5, and only the wall varies between 2.5 and 6.
    const double wall = std::clamp(half.x - 13.5, 2.5, 6.0);
    CastShadow(High, spot, half, 9);
    Face(High, spot, -half, half, 1.12f, Shape::Color::Masonry);
    Face(High, spot, -half + 1.1, half - 1.1, 0.87f, Shape::Color::Masonry);
    Face(High, spot, -half + wall, half - wall, 0.74f);
    Face(High, {spot.at + shadowWay * 0.9, spot.along}, -half + wall + 0.9, half - wall - 0.9, 0.98f);
    for (int i = 0; i < 4; i++) {
        const dvec2 at = spot.To(half * dvec2(i % 2 ? 1 : -1, i / 2 ? 1 : -1));
        CastRoundShadow(High, at, 5.6, 4);
        Disc(High, at, 5.6, 0, 0.86f, 0.2f, Shape::Color::Masonry);
        Disc(High, at, 4.2, 0, 0.97f, -0.08f, Shape::Color::Masonry);
        Battle(at, 5.6, Shape::Color::Masonry);
    }
}

// Where ships from space land.
void Places::BuildPad(dvec2 middle, double radius)
{
    CastRoundShadow(Low, middle, radius, 2);
    Disc(Low, middle, radius, 0, 1.12f, 0.12f);
    Disc(Low, middle, radius - 1.2, 0, 0.78f);
    Disc(Low, middle, radius - 4.2, radius - 5.6, 1.18f);
    for (int i = 0; i < 12; i++) {
        const Spot mark{middle, Turn(i * M_PI / 6)};
        if (i % 3 == 0) Face(Low, mark, {radius - 9.5, -0.7}, {radius - 5, 0.7}, 1.18f);
        Disc(Low, mark.To({radius - 2.7, 0}), 0.8, 0, 1.5f);
    }
}

// What stands behind the piece or at its side, where there is room.
void Places::BuildBeside(const Land& land, const std::string& kind)
{
    const bool isHouse = kind == "church" || kind == "pagoda";
    dvec2 half(kind == "church" ? dvec2(14, 6.5) : kind == "pagoda" ? dvec2(18, 15) : dvec2(kind == "well" ? 2.6 : 4));
    Spot best{land.middle, {1, 0}};
    const auto find = [&](double margin) {
        double most = -1;
        // Steps of 15 degrees, from straight above the piece out to both sides. None points below
        // it, where the name stands.
        for (int i : {6, 5, 7, 4, 8, 3, 9, 2, 10, 1, 11, 0, 12}) {
            const dvec2 way = Turn(i * M_PI / 12);
            // As near as the piece allows.
            const double away =
                14.5 + std::min(half.x / std::max(0.01, std::abs(way.x)), half.y / std::max(0.01, way.y));
            // The thing's near edge lies 14.5 from the middle in whatever direction. A church of
            // 14 by 6.5 goes 21 away when straight above, but 28.5 when at the side. The 0.01
            // guards the division where a direction runs along an axis.
            const Spot spot{land.middle + way * away, {1, 0}};
            // IsFree would refuse these places, since BuildMiddle has already taken cells around
            // the piece beyond the 14.5 where this begins. IsInside does not look at taken cells.
            if (!IsInside(land, spot, half, margin)) continue;
            const double room = _board.room[_board.ground.Frame().At(spot.at)] - (isHouse ? away : 0);
            if (room > most || most < 0) most = room, best = spot;
        }
        return most != -1;
    };
    // Only houses may shrink to fit, by a tenth each time and with a margin of 3. A church gets at
    // most five such tries, from 6.5 down to 3.84.
    bool isFound = find(4);
    while (!isFound && isHouse && half.y > 4) half *= 0.9, isFound = find(3);
    if (!isFound) return;
    Take(best, half + 1.5);
    if (kind == "church") return BuildChurch(best, half);
    if (kind == "pagoda") return BuildPagoda(best, half);
    const dvec2 at = best.at;
    const double size = half.x;
    CastRoundShadow(Low, at, size, 1.8);
    Disc(Low, at, size, 0, 1.18f, 0.12f);
    if (kind == "statue") {
        Disc(Low, at, size - 1, 0, 0.98f);
        CastRoundShadow(High, at, 1.3, 6);
        Disc(High, at, 1.7, 0, 1.1f, 0.3f, Shape::Color::Masonry);
        Disc(High, at - shadowWay, 0.9, 0, 1.25f, 0.3f, Shape::Color::Masonry);
        return;
    }
    Disc(Low, at, size - 0.8, 0, kind == "well" ? 0.5f : 0.78f, -0.2f);
    if (kind == "well") Face(Low, {at, Turn(0.5)}, {-size, -0.35}, {size, 0.35}, 1.2f);
    if (kind == "fountain") {
        CastRoundShadow(Low, at, 1, 1);
        Disc(Low, at, 1.9, 1.5, 1.0f);
        Disc(Low, at, 1, 0, 1.3f, 0.15f);
    }
}

// A nave with a transept, and a tower with a pointed roof at its western end.
void Places::BuildChurch(const Spot& spot, dvec2 half)
{
    constexpr auto slate = Shape::Color::Slate, stone = Shape::Color::Masonry;
    const double nave = half.y * 0.55, tower = half.y * 0.62;
    const Spot transept{spot.To({half.x * 0.3, 0}), {-spot.along.y, spot.along.x}};
    // Nave and tower share the length without overlapping: at 14 by 6.5 the tower covers -14 to
    // -5.94 along the axis and the nave -5.94 to 14.
    const Spot body{spot.To({tower, 0}), spot.along}, west{spot.To({tower - half.x, 0}), spot.along};
    CastShadow(Low, body, {half.x - tower, nave}, 4);
    CastShadow(Low, transept, {half.y, nave * 0.8}, 4);
    Face(Low, body, {-half.x + tower, -nave - 0.7}, {half.x - tower, nave + 0.7}, 1.0f, stone);
    Face(Low, transept, {-half.y, -nave * 0.8 - 0.7}, {half.y, nave * 0.8 + 0.7}, 1.0f, stone);
    BuildRoof(Low, body, {half.x - tower, nave}, false, 1.15f, slate);
    BuildRoof(Low, transept, {half.y - 0.6, nave * 0.8}, false, 1.15f, slate);
    CastShadow(High, west, dvec2(tower), 8);
    Face(High, west, dvec2(-tower), dvec2(tower), 1.05f, stone);
    BuildRoof(High, west, dvec2(tower - 0.8), true, 1.3f, slate);
}

// Roofs above roofs with white walls between them, on a base of stone.
void Places::BuildPagoda(const Spot& spot, dvec2 half)
{
    constexpr auto slate = Shape::Color::Slate, stone = Shape::Color::Masonry;
    CastShadow(High, spot, half, 7);
    Face(High, spot, -half, half, 0.82f, stone);
    Face(High, spot, -half + 1.0, half - 1.0, 0.98f, stone);
    half -= 1.8;
    // Each turn lays a roof, then the shadow and the white wall of the next storey on it; the
    // following roof leaves a rim of 0.5 of that wall in view. At full size this makes four roofs,
    // the last one after the loop.
    for (int i = 0; i < 3 && half.y > 2; i++) {
        BuildRoof(High, spot, half, true, 1.12f + 0.1f * float(i), slate);
        half *= 0.68;
        Face(High, {spot.at + shadowWay * 0.8, spot.along}, -half, half, 0.55f, slate);
        Face(High, spot, -half, half, 1.3f, stone);
        half -= 0.5;
    }
    BuildRoof(High, spot, half, true, 1.45f, slate);
}
