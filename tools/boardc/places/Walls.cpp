/*
 * Draws the fortified walls with their towers and gates, and the thin walls between rooms. Each
 * wall is a line of points handled segment by segment, in a local frame whose x axis runs along
 * the segment; neighbouring points must differ, or the direction cannot be normalized. Pieces are
 * added from the bottom up, so towers hide the joints of the segments and a gate's roof hides part
 * of the dark beneath it. BuildGate takes its position from the ends of the walls.
 */
#include "../Lines.h"
#include "Places.h"
#include <algorithm>

using glm::dvec2;

void Places::BuildWall(const BoardSource::Stroke& wall)
{
    constexpr auto stone = Shape::Color::Masonry;
    const double half = wall.width / 2;
    for (size_t i = 0; i + 1 < wall.line.size(); i++) {
        const dvec2 a = wall.line[i], b = wall.line[i + 1];
        // This is half the length, as spots are measured from their middle.
        const double length = glm::distance(a, b) / 2;
        const Spot spot{(a + b) / 2.0, glm::normalize(b - a)};
        Take(spot, {length + half, half + 1.6});
        CastShadow(Low, spot, {length, half}, 4.5);
        const dvec2 side(-spot.along.y, spot.along.x);
        Face(Low, spot, {-length, -half}, {length, half}, 0.84f, stone);
        // The walk between the two parapets, of which one throws its shadow on it.
        Face(Low, spot, {-length, -half + 1.1}, {length, half - 1.1}, 0.93f, stone);
        // The parapet on the side the light comes from shades the walk. For a wall running along x
        // that is the upper one, and with a width of 6 the strip lies from 1 to 1.9.
        const double shaded = glm::dot(side, shadowWay) > 0 ? -half + 1.1 : half - 2.0;
        Face(Low, spot, {-length, shaded}, {length, shaded + 0.9}, 0.74f, stone);
        // A segment 20 long gets 6 merlons, one every 3.33 and 2 wide, with a fifth of a step left
        // free at either end. Even the shortest segment gets one.
        const int count = std::max(1, int(length * 2 / 3.2));
        const double step = length * 2 / count;
        for (int k = 0; k < count; k++) {
            const double from = -length + (k + 0.2) * step, to = from + step * 0.6;
            Face(Low, spot, {from, -half}, {to, -half + 1.1}, 1.14f, stone);
            Face(Low, spot, {from, half - 1.1}, {to, half}, 1.14f, stone);
        }
    }
    for (dvec2 at : wall.line) {
        const double radius = wall.width * 0.92;
        Take({at, {1, 0}}, dvec2(radius + 1));
        CastRoundShadow(High, at, radius, 6);
        Disc(High, at, radius, 0, 0.86f, 0.16f, stone);
        Disc(High, at, radius - 1.3, 0, 0.97f, -0.08f, stone);
        Battle(at, radius, stone);
    }
}

void Places::Battle(dvec2 middle, double radius, Shape::Color color)
{
    const int count = std::max(7, int(radius * 1.5));
    for (int i = 0; i < count; i++) {
        const double turn = i * 2 * M_PI / count;
        const Spot merlon{middle + Turn(turn) * (radius - 0.75), Turn(turn + M_PI / 2)};
        // Merlons fill 58 percent of the circle whatever their count. A tower of radius 5.6 gets 8
        // of them, and none has fewer than 7.
        const double half = 0.29 * 2 * M_PI * radius / count;
        Face(High, {merlon.at + shadowWay * 0.7, merlon.along}, {-half, -0.75}, {half, 0.75}, 0.72f, color);
        Face(High, merlon, {-half, -0.75}, {half, 0.75}, 1.08f, color);
    }
}

// A road leads through the wall, under a roof between the two towers.
void Places::BuildGate(const BoardSource::Stroke& gate)
{
    dvec2 middle = (gate.line[0] + gate.line[1]) / 2.0;
    std::vector<dvec2> towers;
    for (const BoardSource::Stroke& wall : _board.walls)
        for (dvec2 end : {wall.line.front(), wall.line.back()}) towers.push_back(end);
    // The gate moves to the middle between the two wall ends nearest to it, and its own line only
    // gives the length of the road. This needs at least one wall on the board.
    std::ranges::sort(towers, {}, [&](dvec2 tower) { return glm::distance(tower, middle); });
    middle = (towers[0] + towers[1]) / 2.0;
    const dvec2 wall = glm::normalize(towers[1] - towers[0]);
    const double length = glm::distance(gate.line[0], gate.line[1]) / 2, half = gate.width / 2;
    const Spot road{middle, {wall.y, -wall.x}};
    Take(road, {length, half});
    // Three faces on top of each other, each 3 shorter at both ends than the last, so that fewer
    // of them overlap towards the ends.
    for (double end : {length - 1, length - 4, length - 7}) // it fades into the land
        Face(Ground, road, {-end, -half * 0.62}, {end, half * 0.62}, 0.95f, Shape::Color::Earth, 3.2f);
    const Spot roof{middle, wall};
    CastShadow(Low, roof, {half * 1.3, 4.6}, 3);
    // The strips reach from 3.7 to 6.3 on both sides; the roof drawn afterwards covers them up to
    // 4.6 and leaves the rest in view.
    for (double side : {-1.0, 1.0}) // the dark below the arch
        Face(Low, road, {side * 5 - 1.3, -half * 0.55}, {side * 5 + 1.3, half * 0.55}, 0.42f, Shape::Color::Earth,
             0.7f);
    BuildRoof(Low, roof, {half * 1.3, 4.6}, false, 1, Shape::Color::Slate);
}

// Thin walls between rooms, with a door in the middle of each border that one may cross.
void Places::BuildRoomWalls()
{
    constexpr double half = 1.7, doorHalf = 5;
    const auto hasFloor = [&](int owner) { // the others lie under the open sky
        const std::string floor = owner < 0 ? "" : _lands[owner].built->floor;
        return floor == "tiles" || floor == "boards" || floor == "grating";
    };
    const auto isWalled = [&](dvec2 point) {
        return std::ranges::any_of(_board.walls, [&](const BoardSource::Stroke& wall) {
            for (size_t i = 0; i + 1 < wall.line.size(); i++)
                if (GetDistance(point, wall.line[i], wall.line[i + 1]) < wall.width / 2) return true;
            return false;
        });
    };
    for (const Borders::Line& line : _board.borders.Lines()) {
        if (!hasFloor(line.left) || !hasFloor(line.right) || IsCorridor(line)) continue;
        double length = 0;
        for (size_t i = 0; i + 1 < line.points.size(); i++) length += glm::distance(line.points[i], line.points[i + 1]);
        const bool isLinked = std::ranges::count(_board.territories[line.left].links, line.right) && length > 24;
        // Where more than half of the border's points lie within a big wall, that wall already
        // parts the rooms.
        if (std::ranges::count_if(line.points, isWalled) * 2 > int(line.points.size())) continue;
        double walked = 0;
        for (size_t i = 0; i + 1 < line.points.size(); i++) {
            const dvec2 a = line.points[i], b = line.points[i + 1], along = glm::normalize(b - a);
            const double part = glm::distance(a, b);
            // Pieces with no length are dropped here, so callers may pass an end that lies before
            // the start. The extra 0.1 lets neighbouring pieces overlap at bends.
            const auto build = [&](double from, double to) {
                if (to - from < 0.05) return;
                const Spot spot{a + along * ((from + to) / 2), along};
                const dvec2 size((to - from) / 2 + 0.1, half);
                CastShadow(Low, spot, size, 1.8);
                Face(Low, spot, -size, size, 1.16f);
            };
            // The door's place counted from the start of this segment. On a border 40 long whose
            // first segment is 30, it is 20, and the wall stands from 0 to 15 and from 25 to 30.
            // For the second segment it is -10, which leaves all of it walled.
            const double door = length / 2 - walked;
            if (isLinked) {
                build(0, std::min(part, door - doorHalf));
                build(std::max(0.0, door + doorHalf), part);
                if (door >= 0 && door < part) { // the door stands open
                    const Spot middle{a + along * door, along};
                    // Keeps the way through the door clear for 12 on both sides, before any
                    // furniture is set.
                    Take(middle, {doorHalf + 2, 12});
                    // The leaf hangs at one end of the opening and stands about 66 degrees from
                    // the wall.
                    const Spot leaf{middle.To({-doorHalf, half}), glm::normalize(middle.To({0.45, 1}) - middle.at)};
                    CastShadow(Low, {leaf.To({4, 0}), leaf.along}, {4, 0.5}, 1.2);
                    Face(Low, leaf, {0, -0.5}, {8, 0.5}, 1.2f);
                }
            } else {
                build(0, part);
            }
            walked += part;
        }
    }
}
