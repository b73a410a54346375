/*
 * Fills a land with the buildings, graves or solar panels that its built->houses names.
 * BuildHouses picks sizes, gaps and a builder, and SetRow, SetGrid or SetQuarter call that builder
 * with a spot and half its size. The builders draw in the spot's frame, where negative y faces the
 * street in rows. They cast the shadow of the whole and then stack faces from the bottom up,
 * mostly scaled by one random tone, so that the parts of a building match.
 */
#include "../Lines.h"
#include "Places.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

void Places::BuildHouses(const Land& land)
{
    const std::string& kind = land.built->houses;
    const Build house = [&](const Spot& spot, dvec2 half) { BuildHouse(spot, half); };
    const Build tree = [&](const Spot& spot, dvec2 half) {
        // Tries a place every 4.5 along the strip and plants about half of them; with half.x at 10
        // the places are -8, -3.5, 1 and 5.5.
        for (double at = -half.x + 2; at < half.x - 1; at += 4.5)
            if (Chance() < 0.5) PlantTree(spot.To({at, Between(-1, 1)}), Between(1.7, 2.7));
    };
    // Row behind row, from the streets to the square in the middle.
    const auto setRows = [&](Row row, double between, const Build& build) {
        // The row is a copy, so it can be moved inwards by its greatest depth and the space
        // between. Village rows lie at 9, 23.8, 38.6 and so on, until they pass the land's room.
        for (; row.inside < land.room + 1; row.inside += row.most.y + between) SetRow(land, row, build);
    };
    if (kind == "old town") {
        // Closed rows to the streets; behind them houses stand in yards, the fewer the thinner the town is.
        const double thin = 1.5 - std::min(1.0, land.built->density);
        SetRow(land, {7.3, {7, 6.6}, {12.5, 8}, 0.12, {3, 7}, dvec2(2.6, 3.4) * (2 * thin)}, house);
        SetRow(land, {18.6, {7.5, 6}, {12, 7.4}, 0.12, {0.5, 3}, dvec2(6, 17) * (2 * thin)}, house, tree);
        SetQuarter(land, 25, {9.7, 7.2}, 0.3 * thin, house);
    }
    if (kind == "village") setRows({9, {7, 5.6}, {10, 6.8}, 1, {0.2, 1.4}, {9, 30}}, 8, house);
    if (kind == "city" || kind == "high-rises") {
        const bool isHigh = kind == "high-rises";
        const Build build = [&](const Spot& spot, dvec2 half) {
            isHigh ? BuildHighRise(spot, half) : BuildCityBlock(spot, half);
        };
        SetRow(land, {8.8, {10, 9}, {17, 11}, isHigh ? 1.5 : 0.2, {1, 4}, {4, isHigh ? 14.0 : 5.0}}, build);
        // The quarter starts behind the row along the street, which has its middle at 8.8 and is
        // up to 11 deep.
        SetQuarter(land, 18, isHigh ? dvec2(15, 14) : dvec2(14, 11), isHigh ? 0.3 : 0.12, build);
    }
    if (kind == "ruins")
        setRows({11, {10, 9}, {19, 12}, 1.5, {0.5, 2}, {8, 22}}, 6,
                [&](const Spot& spot, dvec2 half) { BuildRuin(spot, half); });
    if (kind == "domes")
        setRows({12, {12, 12}, {18, 17}, 2, {0.5, 2}, {10, 26}}, 5,
                [&](const Spot& spot, dvec2 half) { BuildDome(spot.at, std::min(half.x, half.y)); });
    if (kind == "graves")
        SetGrid(land, {1.6, 3}, {7.4, 10.5}, 5, [&](const Spot& spot, dvec2) {
            // Some plots stay empty; leaving before the first face keeps mound, shadow and stone
            // together.
            if (Chance() < 0.16) return;
            Face(Low, spot, {-1.3, -3}, {1.3, 2}, 0.93f, Shape::Color::Owner, 0.6f);
            CastShadow(Low, {spot.To({0, 2.5}), spot.along}, {1.5, 0.5}, 1.6);
            Face(Low, spot, {-1.5, 2}, {1.5, 3}, 1.2f);
        });
    if (kind == "solar field")
        SetGrid(land, {7.4, 2.9}, {17, 8.6}, 4, [&](const Spot& spot, dvec2 half) { BuildPanel(spot, half); });
}

void Places::BuildHouse(const Spot& spot, dvec2 half)
{
    const auto tone = float(Between(0.87, 1.05));
    const bool isHip = Chance() < 0.35, hasWing = Chance() < 0.22;
    CastShadow(Low, spot, half, 2.6);
    BuildRoof(Low, spot, half, isHip, tone, Shape::Color::Owner);
    if (hasWing) { // a gable to the street
        // Turned by a right angle, so the wing's ridge runs across that of the house. With half.y
        // at 5 it reaches from -5.35 to 0.85: a little over the eaves at the street, and into the
        // main roof at the back.
        const Spot wing{spot.To({half.x * Between(-0.4, 0.4), -half.y * 0.45}), {-spot.along.y, spot.along.x}};
        BuildRoof(Low, wing, {half.y * 0.62, half.y * 0.5}, false, tone, Shape::Color::Owner);
    }
    if (Chance() < 0.5) {
        const Spot chimney{spot.To({half.x * Between(-0.6, 0.6), half.y * Between(0.1, 0.35)}), spot.along};
        // The chimney's dark shadow on the roof, which has to come before the chimney itself.
        Face(Low, chimney, {-0.2, -0.9}, {1.1, 0.5}, tone * 0.66f);
        Face(Low, chimney, {-0.55, -0.55}, {0.55, 0.55}, tone * 1.22f);
    }
}

void Places::BuildCityBlock(const Spot& spot, dvec2 half)
{
    const auto tone = float(Between(0.86, 1.05));
    CastShadow(Low, spot, half, 4.2);
    Face(Low, spot, -half, half, tone * 1.12f); // the parapet
    Face(Low, spot, -half + 0.7, half - 0.7, tone * 0.92f);
    const Spot box{spot.To({half.x * Between(-0.5, 0.5), half.y * Between(-0.3, 0.3)}), spot.along};
    const dvec2 size(Between(0.8, 1.8), Between(0.8, 1.4));
    // A dark face instead of CastShadow, because shadows are kept in a list of their own and this
    // one has to lie between the roof and the box.
    Face(Low, {box.at + shadowWay * 0.9, box.along}, -size, size, tone * 0.72f);
    Face(Low, box, -size, size, tone * 1.1f);
}

void Places::BuildHighRise(const Spot& spot, dvec2 half)
{
    const auto tone = float(Between(0.88, 1.06));
    const double tall = Between(4, 9);
    CastShadow(High, spot, half, tall);
    Face(High, spot, -half, half, tone * 0.86f);
    Face(High, spot, -half + 0.6, half - 0.6, tone * 1.0f);
    // One factor for both directions, so the upper storey keeps the proportions of the tower.
    const dvec2 top = half * Between(0.5, 0.7);
    Face(High, {spot.at + shadowWay * 1.6, spot.along}, -top, top, tone * 0.7f, Shape::Color::Owner, 0.8f);
    Face(High, spot, -top, top, tone * 1.2f);
    Face(High, spot, -top + 0.6, top - 0.6, tone * 1.08f);
}

// What is left of four walls, and a few stones.
void Places::BuildRuin(const Spot& spot, dvec2 half)
{
    const double thick = 0.85;
    Face(Ground, spot, -half, half, 0.93f, Shape::Color::Owner, 1.5f);
    for (int side = 0; side < 4; side++) {
        if (Chance() < 0.22) continue;
        const bool isLong = side % 2 == 0;
        // Even sides run along x and stand half.y away from the middle, odd ones the other way
        // round. Taking off thick keeps the wall's outer face on the edge of the plot.
        const double length = isLong ? half.x : half.y, away = (isLong ? half.y : half.x) - thick;
        // A wall that starts at its corner breaks off somewhere past the middle; one that starts
        // later runs to the other corner. So with a length of 8 it may go from -8 to 3 or from -3
        // to 8, and at least half of it stands.
        const double from = Chance() < 0.5 ? -length : Between(-length, 0),
                     to = from > -length ? length : Between(0, length);
        const double turn = side * M_PI / 2;
        const dvec2 along = spot.along * std::cos(turn) + dvec2(-spot.along.y, spot.along.x) * std::sin(turn);
        const dvec2 out(along.y, -along.x);
        // The spot moves to the middle of what is left, as CastShadow and Face get sizes around
        // it: from -3 to 8 the middle is 2.5 and half the length 5.5.
        const Spot wall{spot.at + out * away + along * ((from + to) / 2), along};
        const dvec2 size((to - from) / 2, thick);
        CastShadow(Low, wall, size, 1.9);
        Face(Low, wall, -size, size, 0.9f);
        Face(Low, wall, -size + 0.3, size - 0.3, 1.2f);
    }
    for (int i = 0; i < 3; i++) {
        const dvec2 at = spot.To({half.x * Between(-0.7, 0.7), half.y * Between(-0.6, 0.6)});
        const double radius = Between(0.5, 0.95);
        CastRoundShadow(Low, at, radius, 0.9);
        Disc(Low, at, radius, 0, 1.08f, 0.2f);
    }
}

void Places::BuildDome(dvec2 middle, double radius)
{
    CastRoundShadow(Low, middle, radius, radius * 0.7);
    Disc(Low, middle, radius, 0, 0.82f);
    Disc(Low, middle, radius - 0.8, 0, 1.02f, 0.34f);
    // The hole is 0.35 smaller than the disc, which leaves thin rings: at a radius of 10 they lie
    // at 7.2 and 4.2.
    for (double ring : {0.72, 0.42}) Disc(Low, middle, radius * ring, radius * ring - 0.35, 0.86f, 0.3f);
    for (int i = 0; i < 3; i++) {
        // Three directions, 60 degrees apart and drawn on both sides of the middle, make six ribs.
        // They begin at the inner ring and end just short of the rim.
        const Spot rib{middle, Turn(i * M_PI / 3 + 0.26)};
        Face(Low, rib, {radius * 0.42, -0.17}, {radius - 0.9, 0.17}, 0.9f);
        Face(Low, rib, {-radius + 0.9, -0.17}, {-radius * 0.42, 0.17}, 0.9f);
    }
    // A soft, bright spot on the side away from the shadow, added last so that it lies over rings
    // and ribs.
    Disc(Low, middle - shadowWay * radius * 0.5, radius * 0.2, 0, 1.42f, 0, Shape::Color::Owner, float(radius * 0.4));
}

void Places::BuildPanel(const Spot& spot, dvec2 half)
{
    CastShadow(Low, spot, half, 1.5);
    Face(Low, spot, -half, half, 1.12f);
    // At least two columns, however narrow the panel is. A half.x of 7.4 gives int(4.625) = 4
    // columns of 3.7, and 0.2 off at both sides leaves cells 3.3 wide.
    const int parts = std::max(2, int(half.x / 1.6));
    const double part = 2 * half.x / parts;
    for (int i = 0; i < parts; i++)
        for (double low : {-half.y + 0.3, 0.12})
            Face(Low, spot, {-half.x + i * part + 0.2, low}, {-half.x + (i + 1) * part - 0.2, low + half.y - 0.42},
                 0.60f + 0.05f * float((i + (low > 0)) % 2));
}
