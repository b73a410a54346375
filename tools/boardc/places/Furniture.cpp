/*
 * Fills a land's rooms with the furniture that its built->inside names; a name without a branch
 * leaves them empty. Each branch hands a small builder to SetRow, for pieces along the walls, or
 * to SetGrid, for pieces spread over the floor. The builders draw in the frame of the spot they
 * get, with the wall at negative y in rows. They add the body first and its details after it,
 * since faces keep their order.
 */
#include "Places.h"

using glm::dvec2;

// What stands in rooms.

void Places::Furnish(const Land& land)
{
    const std::string& kind = land.built->inside;
    constexpr double wall = 2.6;
    const auto alongWalls = [&](dvec2 size, double gap, const Build& build) {
        // Row places its pieces by their middle line, so half the depth is added to put their
        // backs at the wall: a bed 11.5 deep stands at 2.6 + 5.75 = 8.35, or at 11.95 behind a
        // thick wall. Giving size twice leaves no room for variation.
        for (double thick : {0.0, 3.6}) // some rooms lie behind great walls
            SetRow(land, {wall + thick + size.y / 2, size, size, gap}, build);
    };
    const auto bed = [&](const Spot& spot, dvec2 half) { // its head at the wall
        Block(spot, -half, half, 1.1, 1.1f);
        Face(Low, spot, {-half.x + 0.5, -half.y + 3}, {half.x - 0.5, half.y - 0.4}, 0.86f);
        Face(Low, spot, {-half.x + 0.8, -half.y + 0.7}, {half.x - 0.8, -half.y + 2.5}, 1.28f);
    };
    if (kind == "beds") {
        alongWalls({6.6, 11.5}, 3.4, bed);
        SetGrid(land, {3.3, 11.7}, {10, 36}, 23, [&](const Spot& spot, dvec2) { // in large halls head to head
            // Turning along by side also swaps the head and the foot, so both heads point to the
            // middle. Each bed reaches from 0.2 to 11.6 away from it, just within the 11.7 given
            // to SetGrid.
            for (double side : {-1.0, 1.0}) bed({spot.To({0, side * 5.9}), spot.along * side}, {3.3, 5.7});
        });
    }
    if (kind == "cells")
        alongWalls({16, 16}, 0, [&](const Spot& spot, dvec2 half) {
            // With no gap between cells, the partitions of neighbours fall on the same line.
            for (double side : {-half.x, half.x})
                Block(spot, {side - 0.5, -half.y - 1}, {side + 0.5, half.y}, 1.5, 1.14f);
            bed({spot.To({-half.x + 4.4, -half.y + 6}), spot.along}, {2.9, 5.4});
            for (double bar = -half.x + 1.3; bar < half.x; bar += 1.7)
                if (bar < 1 || bar > 5) Face(Low, spot, {bar - 0.3, half.y - 0.7}, {bar + 0.3, half.y + 0.3}, 0.62f);
        });
    if (kind == "tables")
        SetGrid(land, {7.5, 6.5}, {24, 19}, 6, [&](const Spot& spot, dvec2) {
            for (double x : {-4.2, 0.0, 4.2})
                for (double y : {-4.8, 4.8}) Block(spot, {x - 1.2, y - 1.1}, {x + 1.2, y + 1.1}, 0.7, 0.96f);
            Block(spot, {-7, -2.9}, {7, 2.9}, 1.5, 1.14f);
            Face(Low, spot, {-6.3, -2.2}, {6.3, 2.2}, 1.05f);
        });
    if (kind == "benches")
        SetGrid(land, {7.5, 2}, {18.5, 7}, 4.5, [&](const Spot& spot, dvec2 half) {
            Block(spot, {-half.x, -1.4}, {half.x, 1.4}, 1.1, 1.04f);
            Face(Low, spot, {-half.x, 0.6}, {half.x, 1.4}, 1.2f);
        });
    if (kind == "shelves") {
        const Build shelf = [&](const Spot& spot, dvec2 half) {
            Block(spot, -half, half, 2.2, 1.15f);
            for (double at = -half.x + 0.6; at < half.x - 1.5; at += 2.2)
                Face(Low, spot, {at, -half.y + 0.6}, {at + 1.7, half.y - 0.6}, float(Between(0.78, 1.0)));
        };
        alongWalls({19, 4.6}, 1.4, shelf);
        SetGrid(land, {9.5, 2.3}, {25, 15}, 14, shelf);
    }
    if (kind == "crates") {
        const Build crate = [&](const Spot& spot, dvec2 half) {
            Block(spot, -half, half, 1.9, 1.13f);
            Face(Low, spot, -half + 0.6, half - 0.6, 0.92f);
            // To gives a point and not a direction, so spot.at is taken off again; what remains is
            // the diagonal of the crate. A reach of 1.2 half.x stays inside a square crate, whose
            // corners are 1.41 half.x away.
            const Spot brace{spot.at, glm::normalize(spot.To({1, 1}) - spot.at)};
            Face(Low, brace, {-half.x * 1.2, -0.4}, {half.x * 1.2, 0.4}, 1.1f);
        };
        for (int row = 0; row < 2; row++)
            SetRow(land,
                   {wall + 4 + row * 7.4, {5.4, 5.4}, {7.4, 7.4}, 0.5, {0.5, row ? 1.5 : 3.5}, {7, row ? 40.0 : 22.0}},
                   crate);
        SetGrid(land, {7.6, 7.6}, {25, 23}, 22, [&](const Spot& spot, dvec2) { // stacks in large halls
            for (dvec2 part : {dvec2(-3.7, 3.7), dvec2(3.7, 3.7), dvec2(3.7, -3.7), dvec2(-3.7, -3.7)})
                if (Chance() < 0.75) crate({spot.To(part), spot.along}, dvec2(3.4));
        });
    }
    if (kind == "pillars")
        SetGrid(land, {2.6, 2.6}, {21, 21}, 7, [&](const Spot& spot, dvec2) {
            Block(spot, dvec2(-2.6), dvec2(2.6), 1, 0.92f);
            // The pillar goes to the high layer while its base stays in the low one.
            CastRoundShadow(High, spot.at, 1.9, 5);
            Disc(High, spot.at, 1.9, 0, 1.2f, 0.25f);
        });
    if (kind == "stalls")
        SetGrid(land, {4.6, 3.3}, {13, 12}, 5, [&](const Spot& spot, dvec2 half) {
            if (Chance() < 0.15) return;
            Block(spot, -half, half, 2.2, 1.2f);
            // Stripe and gap are 1.15 each; with half.x at 4.6 that makes four stripes, from -4.6
            // to 2.3.
            for (double at = -half.x; at < half.x; at += 2.3) // a striped awning
                Face(Low, spot, {at, -half.y}, {at + 1.15, half.y}, 0.86f);
            Face(Low, spot, {-half.x, 0}, {half.x, 0.5}, 1.35f);
        });
    if (kind == "cars")
        SetGrid(land, {2.9, 5}, {6.3, 13}, 4, [&](const Spot& spot, dvec2 half) {
            // Drawn before the chance to leave, so that empty bays have their line as well.
            Face(Ground, spot, {-half.x - 0.3, -half.y}, {-half.x + 0.1, half.y}, 1.25f); // the line beside it
            if (Chance() < 0.35) return;
            const auto tone = float(Between(0.7, 1.25));
            Block({spot.To({0.2, Between(-0.5, 0.5)}), spot.along}, {-1.7, -3.9}, {1.7, 3.9}, 1.2, tone);
            Face(Low, spot, {-1.2, -2.2}, {1.6, 2.0}, 0.55f);
            Face(Low, spot, {-1.1, -1.3}, {1.5, 1.2}, tone * 1.12f);
        });
    if (kind == "stairs")
        alongWalls({20, 10}, 14, [&](const Spot& spot, dvec2 half) {
            constexpr int steps = 9;
            CastShadow(Low, spot, half, 1.5);
            for (int i = 0; i < steps; i++) {
                const double from = -half.x + 2 * half.x * i / steps;
                // A step reaches from its edge to the far end, and the next one covers the rest of
                // it, so the order must stay upwards. With half.x at 10, step 3 begins at -3.33
                // and has a light of 0.885.
                Face(Low, spot, {from, -half.y}, {half.x, half.y}, 0.72f + 0.055f * float(i));
                Face(Low, spot, {from, -half.y}, {from + 0.6, half.y}, 1.22f);
            }
            for (double side : {-half.y, half.y - 0.7}) Face(Low, spot, {-half.x, side}, {half.x, side + 0.7}, 1.25f);
        });
}
