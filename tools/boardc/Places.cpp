/*
 * Decides where the things on a board's lands stand and turns them into flat shapes, kept as faces
 * and shadows in three layers. The constructor does this in one pass: it sets up the lands, places
 * what the board fixes, then the middles and ways, and last what fills the remaining room. The
 * steps share _isTaken, a flag for each cell of the ground. Take marks an area without asking,
 * while Claim tests it first, so what comes earlier wins. Builders work in the axes of a Spot and
 * add a base shape before its details. GetFloor stands apart and gives the lightness of a floor at
 * a point.
 */
#include "Places.h"
#include "Lines.h"
#include "Roughness.h"
#include <algorithm>
#include <cmath>

using glm::dvec2;

// About one unit long, so a height times this is the offset of the shadow it casts. Dark faces
// that serve as shadows on roofs and floors are shifted along it too.
constexpr dvec2 shadowWay{0.65, -0.76}; // of the light from the upper left
// The radius kept free around the middle of a land that holds other things but has no special
// middle.
constexpr double pieceRoom = 16;

// How light a slope is that leans to a side, beside level ground.
static float GetLight(dvec2 side, double slope)
{
    // The light on the slope divided by that on level ground, so flat is 1. At a slope of 0.26 a
    // side that leans to (0, 1) gets (0.169 + 0.85) / (0.85 * 1.033) = 1.16, and one that leans to
    // (0, -1) gets 0.78.
    return float((glm::dot(side, dvec2(-0.55, 0.65)) * slope + 0.85) / (0.85 * std::sqrt(1 + slope * slope)));
}

static dvec2 Turn(double angle)
{
    return {std::cos(angle), std::sin(angle)};
}

// Finds the convex outline by walking the sorted points forth and back: one way gives the lower
// edge, the other the upper. The points come as a copy, because they are sorted and reversed here.
static Ring GetHull(Ring points)
{
    std::ranges::sort(points, [](dvec2 a, dvec2 b) { return std::tie(a.x, a.y) < std::tie(b.x, b.y); });
    Ring hull;
    for (int side = 0; side < 2; side++) {
        const size_t first = hull.size();
        for (dvec2 point : points) {
            const auto isInside = [&] {
                // The last corner goes when the path doesn't turn left at it. Points on a straight
                // edge drop out as well, and the outline runs counterclockwise.
                const dvec2 a = hull.back() - hull[hull.size() - 2], b = point - hull.back();
                return a.x * b.y - a.y * b.x <= 0;
            };
            while (hull.size() >= first + 2 && isInside()) hull.pop_back();
            hull.push_back(point);
        }
        // The last point of one pass is the first of the next, so it is dropped here to appear
        // just once.
        hull.pop_back();
        std::ranges::reverse(points);
    }
    return hull;
}

// An owner's number serves as the index into _lands, so the territories must come in the order of
// their ids, starting at 0. The lands keep pointers into the board's source, which has to outlive
// this object as the board itself does.
Places::Places(const Board& board) : _board(board), _layers(3)
{
    const GridFrame& frame = board.ground.Frame();
    _isTaken.assign(frame.Count(), false);
    for (const Board::Territory& territory : board.territories) {
        Land& land = _lands.emplace_back(Land{territory.source->id, &territory.source->built});
        land.middle = territory.center;
    }
    const int territories = int(_lands.size());
    // Floors and lanes lie as most of the border does.
    std::vector<dvec2> sides(territories);
    for (const Borders::Line& line : board.borders.Lines())
        for (size_t i = 0; i + 1 < line.points.size(); i++) {
            // Directions count fourfold, so that those a right angle apart add up instead of
            // cancelling: sides at 10 and 100 degrees become 40 and 400, which is 40 again. Longer
            // sides weigh more.
            const dvec2 side = line.points[i + 1] - line.points[i];
            for (int owner : {line.left, line.right})
                if (owner >= 0) sides[owner] += glm::length(side) * Turn(4 * std::atan2(side.y, side.x));
        }
    // A quarter of the summed angle brings the turn back to between -45 and 45 degrees. With wild
    // at 0 the lands stay unturned.
    for (int i = 0; i < territories; i++)
        _lands[i].turn = board.source.wild == 0 ? 0 : std::atan2(sides[i].y, sides[i].x) / 4;
    // Inactive lands follow the territories, and their owners count down from firstInactive. The
    // owner firstInactive - 2 is thus found at index territories + 2 in the loop below.
    for (int i = 0; i < int(board.source.inactives.size()); i++)
        _lands.push_back({Ground::firstInactive - i, &board.source.inactives[i].built});
    for (int i = 0; i < frame.Count(); i++) {
        const int owner = board.ground.Owners()[i];
        if (owner == Ground::water || owner == Ground::unclaimed) continue;
        Land& land = _lands[owner >= 0 ? owner : territories + Ground::firstInactive - owner];
        land.cells.push_back(i);
        // The largest room of a land's cells later bounds the loops that lay its rows and grids.
        land.room = std::max(land.room, double(board.room[i]));
    }
    // From here on the order decides who gets the space. The strokes take their cells without a
    // test, the middles keep room for the pieces, and the ways take theirs, before the lands are
    // filled with things that ask whether a place is free.
    for (const BoardSource::Stroke& dock : board.docks) BuildDock(dock);
    for (const BoardSource::Stroke& slipway : board.slipways) BuildSlipway(slipway);
    for (const BoardSource::Stroke& bridge : board.stoneBridges) BuildStoneBridge(bridge);
    for (const BoardSource::Stroke& boat : board.boats) BuildBoat(boat);
    for (const BoardSource::Stroke& row : board.lamps) BuildLamps(row);
    BuildRoomWalls();
    for (const BoardSource::Stroke& wall : board.walls) BuildWall(wall);
    for (const BoardSource::Stroke& gate : board.gates) BuildGate(gate);
    for (int i = 0; i < territories; i++) BuildMiddle(_lands[i]);
    BuildWays();
    for (const Land& land : _lands) {
        // A fresh seed for each land keeps its draws apart from how many the lands before it used.
        // Within a land one more draw shifts those after it, so a change to craters or furniture
        // can also move the houses and trees.
        _random.seed(unsigned(land.owner + 1000));
        DigCraters(land);
        Furnish(land);
        BuildHouses(land);
        PlantTrees(land);
    }
}

bool Places::IsLevel(int owner) const
{
    // Negative owners, such as inactive lands, are not level. For a territory either is enough: a
    // floor other than sand, or houses other than a village or ruins.
    if (owner < 0) return false;
    const BoardSource::Built& built = *_lands[owner].built;
    return (!built.floor.empty() && built.floor != "sand") ||
           (!built.houses.empty() && built.houses != "village" && built.houses != "ruins");
}

// Where things stand

bool Places::IsFree(const Land& land, const Spot& spot, dvec2 half, double margin) const
{
    const GridFrame& frame = _board.ground.Frame();
    // Probes points at most 0.7 apart, edges and corners included, turned with the spot: a half of
    // 3.5 gives 10 parts and so 11 probes. A single probe off the grid, on a taken cell, on other
    // land or with less room than the margin rules the place out.
    const dvec2 parts = glm::ceil(half * 2.0 / 0.7);
    for (int y = 0; y <= int(parts.y); y++) {
        for (int x = 0; x <= int(parts.x); x++) {
            const int cell = frame.At(spot.To((dvec2(x, y) / parts * 2.0 - 1.0) * half));
            if (cell < 0 || _isTaken[cell] || _board.ground.Owners()[cell] != land.owner || _board.room[cell] < margin)
                return false;
        }
    }
    return true;
}

void Places::Take(const Spot& spot, dvec2 half)
{
    const GridFrame& frame = _board.ground.Frame();
    // Half the diagonal, so the searched box holds the rectangle however it is turned. Cells are
    // marked by their centres and without a look at their owner, so an area may reach across a
    // border.
    const double reach = glm::length(half);
    frame.EachIn(spot.at - reach, spot.at + reach, [&](int cell) {
        const dvec2 from = frame.Center(cell) - spot.at;
        // Back into the axes of the spot: the dot product is the place along it, the cross product
        // the place to its left.
        const dvec2 local(glm::dot(from, spot.along), spot.along.x * from.y - spot.along.y * from.x);
        if (std::abs(local.x) < half.x && std::abs(local.y) < half.y) _isTaken[cell] = true;
    });
}

bool Places::Claim(const Land& land, const Spot& spot, dvec2 half, double margin)
{
    // Nothing is marked when the place isn't free, so a caller can go on trying others. On success
    // the cells are taken before anything is built there.
    if (!IsFree(land, spot, half, margin)) return false;
    Take(spot, half);
    return true;
}

Places::Spot Places::GetSpot(const Land& land, int cell) const
{
    const GridFrame& frame = _board.ground.Frame();
    const dvec2 point = frame.Center(cell);
    // Other land counts against its direction, the more the deeper the probe lies in it, and
    // beyond the grid a probe counts nothing. The sum over two circles of probes therefore leads
    // away from the border, even right beside it.
    const auto room = [&](dvec2 away) {
        const int other = frame.At(point + away);
        if (other < 0) return 0.0;
        return _board.ground.Owners()[other] == land.owner ? double(_board.room[other]) : -double(_board.room[other]);
    };
    dvec2 inward(0);
    for (double reach : {4.0, 8.0})
        for (int i = 0; i < 8; i++) inward += Turn(i * M_PI / 4) * room(reach * Turn(i * M_PI / 4));
    // On a board with wild at 0 things face along the axes, so just the stronger part of the
    // direction is kept.
    if (_board.source.wild == 0)
        inward = std::abs(inward.x) > std::abs(inward.y) ? dvec2(inward.x, 0) : dvec2(0, inward.y);
    // Where the probes cancel out there is no direction to normalize, and the positive y axis is
    // used.
    inward = glm::length(inward) < 1e-6 ? dvec2(0, 1) : glm::normalize(inward);
    // Along is the inward direction turned to the right, so the local y axis points into the land
    // and negative y faces the border. What is set in rows relies on this: beds have their heads
    // at -half.y, and the wings of houses lean to the street.
    return {point, {inward.y, -inward.x}};
}

void Places::SetRow(const Land& land, const Row& row, const Build& build, const Build& buildLane)
{
    // The row is one walk around the middle of the land, over the cells whose room is within 0.4
    // of the wanted distance. Sorting by direction makes neighbours in the list neighbours on the
    // ground; equal directions fall back to the cell's number.
    std::vector<std::pair<double, int>> places; // by the direction from the middle
    const GridFrame& frame = _board.ground.Frame();
    const double start = Between(0, 6);
    for (int cell : land.cells) {
        if (std::abs(_board.room[cell] - row.inside) > 0.4) continue;
        const dvec2 from = frame.Center(cell) - land.middle;
        // Adding 4 pi keeps the value positive for fmod: its least is 4 pi - pi - 6, about 3.4.
        // The random start moves the place where the row begins and ends.
        places.emplace_back(std::fmod(std::atan2(from.y, from.x) + 4 * M_PI - start, 2 * M_PI), cell);
    }
    std::ranges::sort(places);
    const auto getSize = [&](bool isLane) {
        return dvec2(isLane ? Between(row.lane.x, row.lane.y) : Between(row.least.x, row.most.x),
                     Between(row.least.y, row.most.y));
    };
    // Counts what still comes before the next lane. A run of 3.4 sets things at 3.4, 2.4, 1.4 and
    // 0.4; at -0.6 a lane follows, and then a new run is drawn.
    double left = Between(row.run.x, row.run.y);
    dvec2 size = getSize(false);
    for (const auto& [direction, cell] : places) {
        if (_isTaken[cell]) continue;
        const Spot spot = GetSpot(land, cell);
        // A size that doesn't fit is kept and tried at the next cell. The margin is where the
        // front of the deepest thing would lie, with 1 to spare and at least 2.2: for a row at 7.3
        // with things up to 8 deep it is 7.3 - 4 - 1 = 2.3.
        if (!IsFree(land, spot, size / 2.0, std::max(2.2, row.inside - row.most.y / 2 - 1))) continue;
        const bool isLane = left <= 0;
        // A thing takes the gap to its neighbours along with its own place, while a lane takes no
        // gap. Without a builder for lanes the lane stays bare, but its cells are taken all the
        // same.
        Take(spot, size / 2.0 + dvec2(isLane ? 0 : row.gap, 0.3));
        if (!isLane) build(spot, size / 2.0);
        if (isLane && buildLane) buildLane(spot, size / 2.0);
        left = isLane ? Between(row.run.x, row.run.y) : left - 1;
        size = getSize(left <= 0);
    }
}

void Places::SetGrid(const Land& land, dvec2 half, dvec2 step, double margin, const Build& build)
{
    // The room of a land may be well below its extent, so the grid is laid larger than needed and
    // Claim drops what falls outside. A room of 40 and a smaller step of 10 give 8 + 12 = 20
    // places to each side of the middle.
    const int count = int(2 * land.room / std::min(step.x, step.y)) + 12;
    for (int y = -count; y <= count; y++) {
        for (int x = -count; x <= count; x++) {
            Spot spot{land.middle, Turn(land.turn)};
            // The spot still stands at the middle here, so To turns the whole grid about it, in
            // line with the land's floor.
            spot.at = spot.To(dvec2(x, y) * step);
            if (Claim(land, spot, half, margin)) build(spot, half);
        }
    }
}

// Faces and shadows

void Places::Face(Height height, const Spot& spot, dvec2 low, dvec2 high, float light, Shape::Color color, float soft)
{
    Shape& shape = _layers[height].faces.emplace_back();
    // The corners are given in the axes of the spot and needn't lie evenly around it, which lets a
    // detail sit off the centre of its thing.
    shape.corners = {spot.To(low), spot.To({high.x, low.y}), spot.To(high), spot.To({low.x, high.y})};
    shape.light = light;
    shape.color = color;
    shape.soft = soft;
}

void Places::Block(const Spot& spot, dvec2 low, dvec2 high, double tall, float light)
{
    // CastShadow wants a rectangle centred on its spot, so the spot moves to the middle between
    // low and high. Both the shadow and the face go to the Low layer.
    CastShadow(Low, {spot.To((low + high) / 2.0), spot.along}, (high - low) / 2.0, tall);
    Face(Low, spot, low, high, light);
}

void Places::Disc(Height height, dvec2 middle, double radius, double hole, float light, float bulge, Shape::Color color,
                  float soft)
{
    _layers[height].faces.push_back({{}, middle, radius, hole, light, bulge, soft, color});
}

void Places::CastShadow(Height height, const Spot& spot, dvec2 half, double tall)
{
    // The ground that a box darkens is the hull of its footprint and of the same footprint shifted
    // by its height. The hull serves every turn of the box, with no need to find which sides face
    // away from the light.
    Ring corners{spot.To(-half), spot.To({half.x, -half.y}), spot.To(half), spot.To({-half.x, half.y})};
    for (int i = 0; i < 4; i++) corners.push_back(corners[i] + shadowWay * tall);
    _layers[height].shadows.push_back({GetHull(corners), {}, 0, 0, 0.36f, 0, 1.0f});
}

void Places::CastRoundShadow(Height height, dvec2 middle, double radius, double tall)
{
    // Twenty points, 18 degrees apart, stand for the circle, once at the foot and once shifted by
    // the height.
    Ring corners;
    for (int i = 0; i < 20; i++)
        for (double away : {0.0, tall}) corners.push_back(middle + radius * Turn(i * M_PI / 10) + shadowWay * away);
    _layers[height].shadows.push_back({GetHull(corners), {}, 0, 0, 0.36f, 0, 1.0f});
}

void Places::BuildRoof(Height height, const Spot& spot, dvec2 half, bool isHip, float tone, Shape::Color color)
{
    const dvec2 inward(-spot.along.y, spot.along.x);
    // With hips the ridge ends before the walls. A half of (10, 4) gives an end of 4 and a ridge
    // from -6 to 6; a square half of 4 gives 3.2, so a short ridge from -0.8 to 0.8 is left.
    // Without hips the end is 0 and the two long slopes cover the rectangle.
    const double slope = 0.26, end = isHip ? std::min(half.y, half.x * 0.8) : 0;
    const auto add = [&](std::initializer_list<dvec2> corners, dvec2 side) {
        Shape& shape = _layers[height].faces.emplace_back();
        for (dvec2 corner : corners) shape.corners.push_back(spot.To(corner));
        shape.light = tone * GetLight(side, slope);
        shape.color = color;
    };
    // A slightly darker base goes below the slopes. Their shades come from the side they lean to,
    // so one roof looks different on a turned house.
    Face(height, spot, -half, half, tone * 0.9f, color);
    add({{-half.x, -half.y}, {half.x, -half.y}, {half.x - end, 0}, {end - half.x, 0}}, -inward);
    add({{half.x, half.y}, {-half.x, half.y}, {end - half.x, 0}, {half.x - end, 0}}, inward);
    if (!isHip) return;
    add({{half.x, -half.y}, {half.x, half.y}, {half.x - end, 0}}, spot.along);
    add({{-half.x, half.y}, {-half.x, -half.y}, {end - half.x, 0}}, -spot.along);
}

void Places::BuildHouse(const Spot& spot, dvec2 half)
{
    // Roof, wing and chimney share this tone, so that they belong together beside houses of other
    // tones.
    const auto tone = float(Between(0.87, 1.05));
    const bool isHip = Chance() < 0.35, hasWing = Chance() < 0.22;
    CastShadow(Low, spot, half, 2.6);
    BuildRoof(Low, spot, half, isHip, tone, Shape::Color::Owner);
    if (hasWing) { // a gable to the street
        // The ridge of the wing runs across that of the house. With a half.y of 4 it is centred at
        // -1.8 and reaches 2.48 either way, from -4.28 to 0.68, so the gable stands a little out
        // of the front.
        const Spot wing{spot.To({half.x * Between(-0.4, 0.4), -half.y * 0.45}), {-spot.along.y, spot.along.x}};
        BuildRoof(Low, wing, {half.y * 0.62, half.y * 0.5}, false, tone, Shape::Color::Owner);
    }
    if (Chance() < 0.5) {
        const Spot chimney{spot.To({half.x * Between(-0.6, 0.6), half.y * Between(0.1, 0.35)}), spot.along};
        // The dark face is the chimney's shadow on the roof and has to be added before the
        // chimney.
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
    // This shadow falls on the roof, so it is a dark face between the roof and the box in the same
    // list, not one of the layer's shadows.
    Face(Low, {box.at + shadowWay * 0.9, box.along}, -size, size, tone * 0.72f);
    Face(Low, box, -size, size, tone * 1.1f);
}

void Places::BuildHighRise(const Spot& spot, dvec2 half)
{
    const auto tone = float(Between(0.88, 1.06));
    const double tall = Between(4, 9);
    // Goes to the High layer with its shadow, unlike the lower houses. The upper storeys are a
    // smaller block of 50 to 70 percent, and their shadow is a soft face on the roof around them.
    CastShadow(High, spot, half, tall);
    Face(High, spot, -half, half, tone * 0.86f);
    Face(High, spot, -half + 0.6, half - 0.6, tone * 1.0f);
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
        const double length = isLong ? half.x : half.y, away = (isLong ? half.y : half.x) - thick;
        // A standing wall breaks off at one end: either it starts at the corner and stops
        // somewhere past the middle, or it starts before the middle and runs to the other corner.
        // With a length of 8 that may be -8 to 3 or -5 to 8.
        const double from = Chance() < 0.5 ? -length : Between(-length, 0),
                     to = from > -length ? length : Between(0, length);
        const double turn = side * M_PI / 2;
        // The spot's direction in quarter turns, with out to its right, so the first side is the
        // one at negative y. As away is less by the thickness, the outer edge of the wall is flush
        // with the footprint.
        const dvec2 along = spot.along * std::cos(turn) + dvec2(-spot.along.y, spot.along.x) * std::sin(turn);
        const dvec2 out(along.y, -along.x);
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
    // The first disc shows as a dark rim 0.8 wide around the bulging second one. The rings and
    // ribs are thin faces on top of these.
    Disc(Low, middle, radius, 0, 0.82f);
    Disc(Low, middle, radius - 0.8, 0, 1.02f, 0.34f);
    for (double ring : {0.72, 0.42}) Disc(Low, middle, radius * ring, radius * ring - 0.35, 0.86f, 0.3f);
    // Three lines through the middle, 60 degrees apart and drawn on both sides of it, make six
    // ribs. They leave the inner 42 percent bare.
    for (int i = 0; i < 3; i++) {
        const Spot rib{middle, Turn(i * M_PI / 3 + 0.26)};
        Face(Low, rib, {radius * 0.42, -0.17}, {radius - 0.9, 0.17}, 0.9f);
        Face(Low, rib, {-radius + 0.9, -0.17}, {-radius * 0.42, 0.17}, 0.9f);
    }
    // A soft highlight, set against the way of the shadows and thus towards the light.
    Disc(Low, middle - shadowWay * radius * 0.5, radius * 0.2, 0, 1.42f, 0, Shape::Color::Owner, float(radius * 0.4));
}

void Places::BuildPanel(const Spot& spot, dvec2 half)
{
    CastShadow(Low, spot, half, 1.5);
    Face(Low, spot, -half, half, 1.12f);
    // For a half of (7.4, 2.9) this gives 4 columns of 3.7. The two rows run from -2.6 to -0.12
    // and from 0.12 to 2.6, so the bright base shows between them as a frame. Neighbouring parts
    // differ slightly in tone, like a chessboard.
    const int parts = std::max(2, int(half.x / 1.6));
    const double part = 2 * half.x / parts;
    for (int i = 0; i < parts; i++)
        for (double low : {-half.y + 0.3, 0.12})
            Face(Low, spot, {-half.x + i * part + 0.2, low}, {-half.x + (i + 1) * part - 0.2, low + half.y - 0.42},
                 0.60f + 0.05f * float((i + (low > 0)) % 2));
}

void Places::PlantTree(dvec2 at, double radius)
{
    // The shadow goes to Low, among the things it falls on, and the crown to High. The brighter
    // spot on the crown is shifted towards the light.
    CastRoundShadow(Low, at, radius * 0.9, radius * 0.8);
    const auto tone = float(Between(0.82, 0.93));
    Disc(High, at, radius, 0, tone, 0.19f);
    Disc(High, at - shadowWay * radius * 0.3, radius * 0.5, 0, tone * 1.18f, 0.1f, Shape::Color::Owner,
         float(radius * 0.5));
}

// Walls

void Places::Battle(dvec2 middle, double radius, Shape::Color color)
{
    // A merlon fills 58 percent of its share of the circle, whatever the radius. For 5.6 there are
    // 8, each with a share of 4.4, which makes the half 1.28. Its middle lies 0.75 inside the
    // radius, so its outer edge meets the tower's.
    const int count = std::max(7, int(radius * 1.5));
    for (int i = 0; i < count; i++) {
        const double turn = i * 2 * M_PI / count;
        const Spot merlon{middle + Turn(turn) * (radius - 0.75), Turn(turn + M_PI / 2)};
        const double half = 0.29 * 2 * M_PI * radius / count;
        Face(High, {merlon.at + shadowWay * 0.7, merlon.along}, {-half, -0.75}, {half, 0.75}, 0.72f, color);
        Face(High, merlon, {-half, -0.75}, {half, 0.75}, 1.08f, color);
    }
}

void Places::BuildWall(const BoardSource::Stroke& wall)
{
    constexpr auto stone = Shape::Color::Masonry;
    // Below, length is half of a segment and the spot its middle. Neighbouring points of the line
    // must differ, since a segment without length has no direction.
    const double half = wall.width / 2;
    for (size_t i = 0; i + 1 < wall.line.size(); i++) {
        const dvec2 a = wall.line[i], b = wall.line[i + 1];
        const double length = glm::distance(a, b) / 2;
        const Spot spot{(a + b) / 2.0, glm::normalize(b - a)};
        // The area reaches past both ends by half the width, which closes the corner between two
        // segments, and 1.6 beyond each face of the wall.
        Take(spot, {length + half, half + 1.6});
        CastShadow(Low, spot, {length, half}, 4.5);
        const dvec2 side(-spot.along.y, spot.along.x);
        Face(Low, spot, {-length, -half}, {length, half}, 0.84f, stone);
        // The walk between the two parapets, of which one throws its shadow on it.
        Face(Low, spot, {-length, -half + 1.1}, {length, half - 1.1}, 0.93f, stone);
        // The parapet nearer to the light throws the shadow. If the local y axis points along
        // shadowWay, that is the one at -half, and the strip starts at its inner edge; otherwise
        // the strip ends at the inner edge of the other.
        const double shaded = glm::dot(side, shadowWay) > 0 ? -half + 1.1 : half - 2.0;
        Face(Low, spot, {-length, shaded}, {length, shaded + 0.9}, 0.74f, stone);
        // Merlons come about 3.2 apart, stretched so that they fit the segment evenly. Each fills
        // 60 percent of its step and starts a fifth into it, which leaves a fifth at the ends of
        // the segment.
        const int count = std::max(1, int(length * 2 / 3.2));
        const double step = length * 2 / count;
        for (int k = 0; k < count; k++) {
            const double from = -length + (k + 0.2) * step, to = from + step * 0.6;
            Face(Low, spot, {from, -half}, {to, -half + 1.1}, 1.14f, stone);
            Face(Low, spot, {from, half - 1.1}, {to, half}, 1.14f, stone);
        }
    }
    for (dvec2 at : wall.line) {
        // Towers come after the segments and in the High layer, at both ends of the line and at
        // its bends, where they cover the joints between the segments.
        const double radius = wall.width * 0.92;
        Take({at, {1, 0}}, dvec2(radius + 1));
        CastRoundShadow(High, at, radius, 6);
        Disc(High, at, radius, 0, 0.86f, 0.16f, stone);
        Disc(High, at, radius - 1.3, 0, 0.97f, -0.08f, stone);
        Battle(at, radius, stone);
    }
}

// A road leads through the wall, under a roof between the two towers.
void Places::BuildGate(const BoardSource::Stroke& gate)
{
    dvec2 middle = (gate.line[0] + gate.line[1]) / 2.0;
    // The gate's own line gives its length and rough place. The exact place is halfway between the
    // two wall ends nearest to it, so that the roof spans from tower to tower; this needs at least
    // one wall on the board.
    std::vector<dvec2> towers;
    for (const BoardSource::Stroke& wall : _board.walls)
        for (dvec2 end : {wall.line.front(), wall.line.back()}) towers.push_back(end);
    std::ranges::sort(towers, {}, [&](dvec2 tower) { return glm::distance(tower, middle); });
    middle = (towers[0] + towers[1]) / 2.0;
    const dvec2 wall = glm::normalize(towers[1] - towers[0]);
    const double length = glm::distance(gate.line[0], gate.line[1]) / 2, half = gate.width / 2;
    // The road runs at a right angle to the line between the towers, whatever the direction of the
    // gate's own line.
    const Spot road{middle, {wall.y, -wall.x}};
    Take(road, {length, half});
    for (double end : {length - 1, length - 4, length - 7}) // it fades into the land
        Face(Ground, road, {-end, -half * 0.62}, {end, half * 0.62}, 0.95f, Shape::Color::Earth, 3.2f);
    const Spot roof{middle, wall};
    CastShadow(Low, roof, {half * 1.3, 4.6}, 3);
    // The dark reaches from 3.7 to 6.3 on both sides of the middle. The roof added below covers it
    // up to 4.6, and the rest shows as the opening of the arch.
    for (double side : {-1.0, 1.0}) // the dark below the arch
        Face(Low, road, {side * 5 - 1.3, -half * 0.55}, {side * 5 + 1.3, half * 0.55}, 0.42f, Shape::Color::Earth,
             0.7f);
    BuildRoof(Low, roof, {half * 1.3, 4.6}, false, 1, Shape::Color::Slate);
}

// Planks across, and posts to moor at.
void Places::BuildDock(const BoardSource::Stroke& dock)
{
    const double half = dock.width / 2 - 0.3;
    for (size_t i = 0; i + 1 < dock.line.size(); i++) {
        const dvec2 a = dock.line[i], b = dock.line[i + 1];
        // Here the spot is the start of the segment, so x runs from 0 to length. That length has
        // half the width added, which fills the corner where the next segment sets off in another
        // direction.
        const Spot spot{a, glm::normalize(b - a)};
        const double length = glm::distance(a, b) + half;
        Take({(a + b) / 2.0, spot.along}, {length / 2, half + 1});
        Face(Low, spot, {0, -half}, {length, half}, 0.7f);
        // Planks are 1.6 wide at steps of 1.9, and the dark base shows in the 0.3 between them.
        // Their ends are drawn unevenly, up to 0.5 short on both sides.
        for (double at = 0; at < length - 1; at += 1.9)
            Face(Low, spot, {at, -half + Between(0, 0.5)}, {at + 1.6, half - Between(0, 0.5)},
                 float(Between(0.98, 1.16)));
        // The posts stand in pairs every 11 units, and their shadows go to High with them, above
        // the planks.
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
    // The line has to start at the upper end and finish in the water. Points between the two are
    // not used, so a slipway is straight.
    const dvec2 top = slipway.line.front(), along = glm::normalize(slipway.line.back() - top);
    const double length = glm::distance(top, slipway.line.back()), half = slipway.width / 2 - 0.3;
    const Spot spot{top, along};
    Take({spot.To({length / 2, 0}), along}, {length / 2 + 2, half + 2});
    Face(Ground, spot, {0, -half}, {length + half, half}, 0.72f);
    // The planks darken on their way into the water, from 1.1 at the top to about 0.75 at the
    // lower end.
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
    _layers[Low].faces.push_back(
        {GetBoat(spot.To({stern + 1, 0}), spot.To({bow - 2, 0}), wide - 2), {}, 0, 0, 0.36f, 0, 0, wood});
    for (double at = stern + 2; at < bow - 4; at += 2.8) {
        // How far along the hull the rib stands. Up to 0.6 it spans 90 percent of the width;
        // beyond that it shrinks with the bow, so at 0.8 it spans 1 - 1.5 * 0.2 = 70 percent.
        const double share = (at - stern) / (bow - stern);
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
        // Half the length of the segment. The paving reaches 1 further at both ends, over the land
        // or the next segment.
        const double length = glm::distance(a, b) / 2;
        const Spot spot{(a + b) / 2.0, glm::normalize(b - a)};
        Take(spot, {length + 2, half + 1.5});
        CastShadow(Low, spot, {length, half}, 1.5);
        Face(Low, spot, {-length, -half}, {length, half}, 1.1f, stone);
        Face(Low, spot, {-length - 1, -half + 1.2}, {length + 1, half - 1.2}, 0.86f, Shape::Color::Earth);
        for (double at = -length + 3; at < length; at += 6) // paving
            Face(Low, spot, {at, -half + 1.2}, {at + 0.5, half - 1.2}, 0.74f, Shape::Color::Earth);
        // The blocks sit on the two parapets, at the ends and at the thirds of the segment. They
        // are 2 wide on a parapet of 1.2 and so stick out by 0.4 on both of its sides.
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
    // The rail is a quarter of the half width but at most 1, so that a narrow boat keeps some room
    // inside.
    const double length = glm::distance(stern, bow), half = boat.width / 2, rail = std::min(1.0, half * 0.25);
    const Spot spot{stern, along};
    // A smaller hull within the same outline: it starts less from the stern, ends twice as much
    // before the bow, where the outline is pointed, and loses less on both sides.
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
    // What lies within the rail is dark in an open boat, shorter than 26, and a light deck in a
    // ship. The length chooses between the two here and again below.
    hull(0.4 + rail, length < 26 ? 0.42f : 0.92f);
    if (length < 26) {
        for (double at : {0.25, 0.45, 0.65})
            Face(Low, spot, {length * at, -half * 0.75}, {length * at + 1.2, half * 0.75}, 0.9f, wood);
        return;
    }
    for (double at = -half + 2; at < half - 1; at += 1.6)
        Face(Low, spot, {length * 0.1, at}, {length * 0.7, at + 0.3}, 0.78f, wood);
    Face(Low, spot, {1.5, -half * 0.6}, {length * 0.17, half * 0.6}, 1.06f, wood); // the raised deck at the stern
    // The foremost of the two sails, at 62 percent of the length, is the narrower one.
    for (double at : {0.32, 0.62}) {
        const Spot mast{spot.To({length * at, 0}), along};
        const double reach = half * (at < 0.5 ? 0.94 : 0.8);
        CastShadow(High, mast, {1.4, reach * 0.9}, 3.5);
        // Four strips, each 0.9 further ahead, 0.35 shorter at both ends and a little brighter
        // than the one before, make the sail look bulging. The dark yard comes last, at its rear
        // edge.
        for (int i = 0; i < 4; i++) // the wind stands in the sail
            Face(High, mast, {-0.8 + i * 0.9, -reach + i * 0.35}, {0.8 + i * 0.9, reach - i * 0.35},
                 0.98f + 0.09f * float(i), cloth);
        Face(High, mast, {-1.3, -reach - 0.4}, {-0.6, reach + 0.4}, 0.5f, wood);
    }
}

// Lamps along a line, or on both sides of an avenue.
void Places::BuildLamps(const BoardSource::Stroke& row)
{
    constexpr double narrowest = 6, step = 8; // an avenue; from lamp to lamp
    const bool isAvenue = row.width >= narrowest;
    // Carried over from segment to segment, so that the lamps keep their distance around bends. On
    // a segment of 20 they stand at 0, 8 and 16; next is then 24 - 20 = 4, where the following
    // segment gets its first.
    double next = 0; // to the next lamp
    for (size_t i = 0; i + 1 < row.line.size(); i++) {
        const dvec2 a = row.line[i], b = row.line[i + 1];
        const double length = glm::distance(a, b), half = row.width / 2;
        const Spot spot{a, glm::normalize(b - a)};
        if (isAvenue) {
            Take({(a + b) / 2.0, spot.along}, {length / 2, half + 1.5});
            // The pavement runs on by a quarter of the width at both ends, which closes the gaps
            // at bends. The dashes in its middle are 3.4 long and come every 7.
            Face(Ground, spot, {-half / 2, -half}, {length + half / 2, half}, 0.62f, Shape::Color::Slate);
            for (double at = 2; at + 3 < length; at += 7)
                Face(Ground, spot, {at, -0.35}, {at + 3.4, 0.35}, 1, Shape::Color::Masonry);
        }
        for (; next < length; next += step) {
            for (double side : isAvenue ? std::vector{-half, half} : std::vector{0.0}) {
                // A wide soft glow in the Low layer, and the small bright lamp itself in High
                // above it.
                Disc(Low, spot.To({next, side}), 3.4, 0, 0.9f, 0, Shape::Color::Lamp, 5);
                Disc(High, spot.To({next, side}), 1.5, 0, 1.15f, 0, Shape::Color::Lamp);
            }
        }
        next -= length;
    }
}

// Thin walls between rooms, with a door in the middle of each border that one may cross.
void Places::BuildRoomWalls()
{
    constexpr double half = 1.7, doorHalf = 5;
    // A room is a territory with tiles, boards or grating. Negative owners get an empty name and
    // so count as no room, which keeps them from being used as an index.
    const auto hasFloor = [&](int owner) { // the others lie under the open sky
        const std::string floor = owner < 0 ? "" : _lands[owner].built->floor;
        return floor == "tiles" || floor == "boards" || floor == "grating";
    };
    // Tells whether a point of the border already lies within a great wall of the board, whose
    // half width is the limit.
    const auto isWalled = [&](dvec2 point) {
        return std::ranges::any_of(_board.walls, [&](const BoardSource::Stroke& wall) {
            for (size_t i = 0; i + 1 < wall.line.size(); i++)
                if (GetDistance(point, wall.line[i], wall.line[i + 1]) < wall.width / 2) return true;
            return false;
        });
    };
    for (const Borders::Line& line : _board.borders.Lines()) {
        // Corridors are left out because BuildCorridor lays its own way over such a border later.
        if (!hasFloor(line.left) || !hasFloor(line.right) || IsCorridor(line)) continue;
        double length = 0;
        for (size_t i = 0; i + 1 < line.points.size(); i++) length += glm::distance(line.points[i], line.points[i + 1]);
        // A door needs a link between the rooms and a border longer than 24; on a shorter one the
        // wall stays closed.
        const bool isLinked = std::ranges::count(_board.territories[line.left].links, line.right) && length > 24;
        // With more than half of its points inside great walls, a border gets no thin wall: 3 of 5
        // points are enough, as 6 > 5.
        if (std::ranges::count_if(line.points, isWalled) * 2 > int(line.points.size())) continue;
        double walked = 0;
        for (size_t i = 0; i + 1 < line.points.size(); i++) {
            const dvec2 a = line.points[i], b = line.points[i + 1], along = glm::normalize(b - a);
            const double part = glm::distance(a, b);
            const auto build = [&](double from, double to) {
                // Pieces that are empty or reversed end here, so the calls below needn't check
                // where the door lies. What is built is 0.1 longer at both ends, so that pieces
                // overlap at bends.
                if (to - from < 0.05) return;
                const Spot spot{a + along * ((from + to) / 2), along};
                const dvec2 size((to - from) / 2 + 0.1, half);
                CastShadow(Low, spot, size, 1.8);
                Face(Low, spot, -size, size, 1.16f);
            };
            // The middle of the border, measured from the start of this segment; it may lie before
            // or beyond it. On a border of 40 in segments of 10, the second has it at 10 and
            // builds 0 to 5, the third at 0 and builds 5 to 10. That leaves the opening from 15 to
            // 25.
            const double door = length / 2 - walked;
            if (isLinked) {
                build(0, std::min(part, door - doorHalf));
                build(std::max(0.0, door + doorHalf), part);
                // The start counts as inside and the end doesn't, so a door that falls on a point
                // between two segments is set once.
                if (door >= 0 && door < part) { // the door stands open
                    const Spot middle{a + along * door, along};
                    // Keeps the passage free for 12 into both rooms, so that no furniture stands
                    // in the door.
                    Take(middle, {doorHalf + 2, 12});
                    // The leaf hangs at the lower edge of the opening and swings into the room on
                    // the left of the border.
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

bool Places::IsCorridor(const Borders::Line& border) const
{
    // The distance is taken straight between the ends of the border, not along its bends. Both
    // lands must ask for corridors and be linked; a longer border gets a wall with a door instead,
    // if its rooms have floors.
    constexpr double widest = 24;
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
    // Turned by a right angle from the border, so x leads from room to room and the way reaches 11
    // into both.
    const Spot spot{(from + to) / 2.0, {along.y, -along.x}};
    // Taken before the lands are furnished, which keeps both mouths of the corridor open.
    Take(spot, {half, side});
    CastShadow(Low, spot, {half, side}, 3);
    Face(Low, spot, {-half, -side}, {half, side}, 0.8f, Shape::Color::Slate);
    Face(Low, spot, {-half, -lamp}, {half, lamp}, 0.95f, Shape::Color::Light, 1.6f);
}

// Roads and tubes lead from piece to piece, corridors over the border.
void Places::BuildWays()
{
    for (const Board::Territory& from : _board.territories) {
        for (int link : from.links) {
            const Board::Territory& to = _board.territories[link];
            const std::string& ways = from.source->built.ways;
            // A link is handled from the side with the lower id, so a way isn't built twice. Both
            // ends have to ask for the same kind of way, and corridors are left to the loop at the
            // end.
            if (link < from.source->id || ways.empty() || ways == "corridors" || ways != to.source->built.ways)
                continue;
            const dvec2 along = glm::normalize(to.center - from.center);
            const double length = glm::distance(from.center, to.center) / 2;
            const Spot way{(from.center + to.center) / 2.0, along};
            bool isOnLand = true;
            // Probes the straight line every 2 units. One step on water, on a third land or off
            // the grid is enough to leave out the way.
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
            // The tube starts 14 from both centres. The round base added further down has a radius
            // of 16 and so covers the last 2 of it.
            const double end = length - 14, half = 2.3;
            CastShadow(Low, way, {end, half}, 2.2);
            const dvec2 side(-along.y, along.x);
            constexpr int strips = 9;
            // Each strip reaches to the far edge and the next covers all but a ninth of it, so no
            // gaps show between them. The lean runs from -8/9 to 8/9 and is about 0 for the fifth
            // strip, which shades the flat faces like a round tube.
            for (int i = 0; i < strips; i++) {
                const double low = half * (2.0 * i / strips - 1), lean = (low / half + 1.0 / strips);
                Face(Low, way, {-end, low}, {end, half},
                     GetLight(side * (lean < 0 ? -1.0 : 1.0), std::abs(lean) * 0.55));
            }
            const int joints = std::max(1, int(end / 8));
            for (int i = -joints; i <= joints; i++)
                Face(Low, way, {end * i / joints - 0.5, -half}, {end * i / joints + 0.5, half}, 0.84f);
        }
        // The base comes after the tubes that lead here: those from lower ids were added in
        // earlier rounds, those to higher ids just now. This holds as long as the territories are
        // in the order of their ids.
        if (from.source->built.ways != "tubes") continue;
        CastRoundShadow(Low, from.center, 16, 2);
        Disc(Low, from.center, 16, 0, 1.04f, 0.16f);
        Disc(Low, from.center, 14.4, 0, 0.88f);
    }
    for (const Borders::Line& border : _board.borders.Lines())
        if (IsCorridor(border)) BuildCorridor(border);
}

// What the piece stands on. The room for it and its name stays free in any case.
void Places::BuildMiddle(const Land& land)
{
    const std::string& kind = land.built->middle;
    // Each kind has its widest radius, but the land's room less 4 limits it, so a small land gets
    // a smaller middle.
    const double radius = std::min(kind == "crater" ? 44.0
                                   : kind == "pad"  ? 31.0
                                   : kind == "keep" ? 22.0
                                                    : 20.0,
                                   land.room - 4);
    const Spot spot{land.middle, kind == "keep" ? Turn(land.turn / 4) : dvec2(1, 0)};
    // Half the width to keep for the name, guessed from its length: 10 letters give 25, and from
    // 13 on the limit of 30 holds.
    const double name = std::min(30.0, 2.3 * double(_board.territories[land.owner].source->name.size()) + 2);
    if (!land.built->houses.empty() || !land.built->inside.empty() || land.built->trees > 0 || !kind.empty()) {
        // Rectangles with their corners on the circle, at steps of 15 degrees, add up to nearly a
        // disc. Take knows just rectangles, and a single square would miss the circle or take too
        // much.
        for (double turn = 0; turn < M_PI / 2; turn += M_PI / 12)
            Take({land.middle, {1, 0}}, (kind.empty() ? pieceRoom : radius + 2) * Turn(turn));
        // The name stands below the piece, so a strip centred 20 under the middle stays free as
        // well.
        Take({land.middle - dvec2(0, 20), {1, 0}}, {name, 7});
    }
    // A keep is square and has towers at its corners, which reach beyond the circle taken above.
    if (kind == "keep") Take(spot, dvec2(radius + 6));
    if (kind == "square" || kind == "well" || kind == "fountain") {
        Disc(Ground, land.middle, radius, 0, 1.09f, 0, Shape::Color::Owner, 2);
        for (double ring = 13; ring < radius; ring += 2.6) Disc(Ground, land.middle, ring, ring - 0.5, 0.95f);
    }
    if (kind == "well" || kind == "fountain" || kind == "statue" || kind == "church" || kind == "pagoda")
        BuildBeside(land, kind);
    if (kind == "carpet") {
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
    // Joins the craters that DigCraters adds to later. Its place is already taken above, so none
    // of those overlaps its middle.
    if (kind == "crater") _craters.push_back({land.middle, radius * 0.85});
    if (kind == "tower") {
        constexpr double wall = 4.4;
        CastRoundShadow(High, land.middle, radius, 8);
        Disc(High, land.middle, radius, 0, 0.84f, 0.2f, Shape::Color::Masonry);
        Disc(High, land.middle, radius - 1.2, 0, 0.86f, 0.06f, Shape::Color::Masonry);
        // The floor is laid dark first, then once more in a light tone, smaller by 0.9 and shifted
        // by as much. The crescent of dark that stays visible is the shadow of the wall on its own
        // floor.
        Disc(High, land.middle, radius - wall, 0, 0.74f);
        Disc(High, land.middle + shadowWay * 0.9, radius - wall - 0.9, 0, 0.98f);
        Battle(land.middle, radius, Shape::Color::Masonry);
    }
    if (kind == "keep") {
        dvec2 half(radius * 0.95);
        while (half.x > 14 && !IsInside(land, spot, half, 8)) half -= 0.5;
        // The wall gets what is left beyond 13.5 around the piece, between 2.5 and 6: a half of 18
        // makes it 4.5 thick, one of 14 the least, 2.5.
        const double wall = std::clamp(half.x - 13.5, 2.5, 6.0);
        CastShadow(High, spot, half, 9);
        Face(High, spot, -half, half, 1.12f, Shape::Color::Masonry);
        Face(High, spot, -half + 1.1, half - 1.1, 0.87f, Shape::Color::Masonry);
        Face(High, spot, -half + wall, half - wall, 0.74f);
        Face(High, {spot.at + shadowWay * 0.9, spot.along}, -half + wall + 0.9, half - wall - 0.9, 0.98f);
        for (int i = 0; i < 4; i++) {
            // The two bits of i pick the corner: the lower one the side along the spot, the upper
            // one the side across it. The corner towers come last and cover the ends of the walls.
            const dvec2 at = spot.To(half * dvec2(i % 2 ? 1 : -1, i / 2 ? 1 : -1));
            CastRoundShadow(High, at, 5.6, 4);
            Disc(High, at, 5.6, 0, 0.86f, 0.2f, Shape::Color::Masonry);
            Disc(High, at, 4.2, 0, 0.97f, -0.08f, Shape::Color::Masonry);
            Battle(at, 5.6, Shape::Color::Masonry);
        }
    }
    if (kind == "pad") {
        CastRoundShadow(Low, land.middle, radius, 2);
        Disc(Low, land.middle, radius, 0, 1.12f, 0.12f);
        Disc(Low, land.middle, radius - 1.2, 0, 0.78f);
        Disc(Low, land.middle, radius - 4.2, radius - 5.6, 1.18f);
        for (int i = 0; i < 12; i++) {
            const Spot mark{land.middle, Turn(i * M_PI / 6)};
            // Every third mark is a long line, so four of them show the quarters, while the small
            // lights stand at all twelve.
            if (i % 3 == 0) Face(Low, mark, {radius - 9.5, -0.7}, {radius - 5, 0.7}, 1.18f);
            Disc(Low, mark.To({radius - 2.7, 0}), 0.8, 0, 1.5f);
        }
    }
}

bool Places::IsInside(const Land& land, const Spot& spot, dvec2 half, double margin) const
{
    // Looks at the four corners and leaves _isTaken aside. BuildMiddle needs it so: it asks about
    // places in the area it has just taken, where IsFree would refuse.
    const auto isInside = [&](double x, double y) {
        const int cell = _board.ground.Frame().At(spot.To(half * dvec2(x, y)));
        return cell >= 0 && _board.ground.Owners()[cell] == land.owner && _board.room[cell] > margin;
    };
    return isInside(-1, -1) && isInside(1, -1) && isInside(-1, 1) && isInside(1, 1);
}

// What stands behind the piece or at its side, where there is room.
void Places::BuildBeside(const Land& land, const std::string& kind)
{
    const bool isHouse = kind == "church" || kind == "pagoda";
    dvec2 half(kind == "church" ? dvec2(14, 6.5) : kind == "pagoda" ? dvec2(18, 15) : dvec2(kind == "well" ? 2.6 : 4));
    Spot best{land.middle, {1, 0}};
    const auto find = [&](double margin) {
        double most = -1;
        // Steps of 15 degrees from straight up outwards to both sides, so nothing is put below the
        // piece, where its name stands. With equal scores the direction tried first stays.
        for (int i : {6, 5, 7, 4, 8, 3, 9, 2, 10, 1, 11, 0, 12}) {
            const dvec2 way = Turn(i * M_PI / 12);
            // As near as the piece allows.
            const double away =
                14.5 + std::min(half.x / std::max(0.01, std::abs(way.x)), half.y / std::max(0.01, way.y));
            const Spot spot{land.middle + way * away, {1, 0}};
            if (!IsInside(land, spot, half, margin)) continue;
            // A house loses score with its distance from the piece, so it stays near; a small
            // thing just goes where the most room is.
            const double room = _board.room[_board.ground.Frame().At(spot.at)] - (isHouse ? away : 0);
            if (room > most || most < 0) most = room, best = spot;
        }
        return most != -1;
    };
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
        // The base lies in Low and the figure in High, with a shadow far longer than that of the
        // base. Its upper disc is shifted towards the light, as a tall thing seems to lean.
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
    // Both depend on the depth, so a church that was shrunk keeps its form.
    const double nave = half.y * 0.55, tower = half.y * 0.62;
    const Spot transept{spot.To({half.x * 0.3, 0}), {-spot.along.y, spot.along.x}};
    // Tower and nave share the length without a gap. For a half of (14, 6.5) the tower has a half
    // of 4.03 and spans -14 to -5.94, and the nave goes on from there to 14.
    const Spot body{spot.To({tower, 0}), spot.along}, west{spot.To({tower - half.x, 0}), spot.along};
    CastShadow(Low, body, {half.x - tower, nave}, 4);
    CastShadow(Low, transept, {half.y, nave * 0.8}, 4);
    // The stone reaches 0.7 beyond the nave's roof and shows around it as the walls. Both walls
    // come before both roofs, so that none of them cuts through a roof.
    Face(Low, body, {-half.x + tower, -nave - 0.7}, {half.x - tower, nave + 0.7}, 1.0f, stone);
    Face(Low, transept, {-half.y, -nave * 0.8 - 0.7}, {half.y, nave * 0.8 + 0.7}, 1.0f, stone);
    BuildRoof(Low, body, {half.x - tower, nave}, false, 1.15f, slate);
    BuildRoof(Low, transept, {half.y - 0.6, nave * 0.8}, false, 1.15f, slate);
    CastShadow(High, west, dvec2(tower), 8);
    Face(High, west, dvec2(-tower), dvec2(tower), 1.05f, stone);
    // On a square the hips leave a very short ridge, which makes the roof look pointed.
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
    // Up to three storeys, fewer when the pagoda was shrunk and gets too small. From (18, 15) the
    // roofs have halves of about (16.2, 13.2), (10.5, 8.5) and (6.7, 5.3), each brighter than the
    // one below, and the last roof of (4.0, 3.1) closes the top.
    for (int i = 0; i < 3 && half.y > 2; i++) {
        BuildRoof(High, spot, half, true, 1.12f + 0.1f * float(i), slate);
        half *= 0.68;
        // The shadow of the next storey on the roof below it, so it must come between that roof
        // and the white wall.
        Face(High, {spot.at + shadowWay * 0.8, spot.along}, -half, half, 0.55f, slate);
        Face(High, spot, -half, half, 1.3f, stone);
        half -= 0.5;
    }
    BuildRoof(High, spot, half, true, 1.45f, slate);
}

// What stands around it

// Far from the streets at the border houses stand back to back, in blocks with straight lanes.
void Places::SetQuarter(const Land& land, double margin, dvec2 lot, double empty, const Build& build)
{
    constexpr int inBlock = 3;
    constexpr double lane = 4.8;
    const int count = int(land.room * 1.6 / lot.y) + 1;
    for (int y = -count; y <= count; y++) {
        // Two rows of lots make a block. Rounding down instead of cutting off keeps the pairs
        // regular below zero, where -1 and -2 are block -1. The shift depends on the block, so
        // both of its rows move together and the lanes across don't line up from block to block.
        const double block = std::floor(y / 2.0), shift = lot.x * GetRoughness({block * 1.7, land.owner * 0.9}, 1, 261);
        for (int x = -count; x <= count; x++) {
            Spot spot{land.middle, Turn(land.turn)};
            // A lane of 4.8 opens after every third lot along the row and after every second row.
            spot.at = spot.To({x * lot.x + std::floor(double(x) / inBlock) * lane + shift, y * lot.y + block * lane});
            const dvec2 half = lot * 0.5 * dvec2(Between(0.82, 0.99), Between(0.84, 0.98));
            // The lot is claimed before chance decides whether it stays empty, so a yard keeps its
            // cells and nothing is built into it later. Some of the yards get a tree.
            if (!Claim(land, spot, half, margin)) continue;
            if (Chance() >= empty)
                build(spot, half);
            else if (Chance() < 0.6)
                PlantTree(spot.at, Between(1.8, 2.8));
        }
    }
}

void Places::BuildHouses(const Land& land)
{
    const std::string& kind = land.built->houses;
    const Build house = [&](const Spot& spot, dvec2 half) { BuildHouse(spot, half); };
    const Build tree = [&](const Spot& spot, dvec2 half) {
        // Fills a wide lane between houses with trees in steps of 4.5, about half of them left
        // out.
        for (double at = -half.x + 2; at < half.x - 1; at += 4.5)
            if (Chance() < 0.5) PlantTree(spot.To({at, Between(-1, 1)}), Between(1.7, 2.7));
    };
    // Row behind row, from the streets to the square in the middle.
    const auto setRows = [&](Row row, double between, const Build& build) {
        // The row is a copy that moves inwards by its depth and the space between, until it passes
        // the deepest point. For a village the rows stand at 9, 23.8, 38.6 and so on.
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
        // The row at the street comes first and takes its place; the quarter behind it asks for a
        // room of 18 and fills what is left.
        SetRow(land, {8.8, {10, 9}, {17, 11}, isHigh ? 1.5 : 0.2, {1, 4}, {4, isHigh ? 14.0 : 5.0}}, build);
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
            // A missing grave still holds its cells, so the gap in the grid stays open.
            if (Chance() < 0.16) return;
            Face(Low, spot, {-1.3, -3}, {1.3, 2}, 0.93f, Shape::Color::Owner, 0.6f);
            CastShadow(Low, {spot.To({0, 2.5}), spot.along}, {1.5, 0.5}, 1.6);
            Face(Low, spot, {-1.5, 2}, {1.5, 3}, 1.2f);
        });
    if (kind == "solar field")
        SetGrid(land, {7.4, 2.9}, {17, 8.6}, 4, [&](const Spot& spot, dvec2 half) { BuildPanel(spot, half); });
}

void Places::Furnish(const Land& land)
{
    const std::string& kind = land.built->inside;
    constexpr double wall = 2.6;
    const auto alongWalls = [&](dvec2 size, double gap, const Build& build) {
        // The second round finds room where a great wall has taken the place of the first. Where
        // the first was set, the second can't overlap it, because the things are deeper than the
        // 3.6 between the rounds.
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
            // The side also turns the spot around, so both beds have their heads 0.2 from the
            // middle and their feet outwards.
            for (double side : {-1.0, 1.0}) bed({spot.To({0, side * 5.9}), spot.along * side}, {3.3, 5.7});
        });
    }
    if (kind == "cells")
        alongWalls({16, 16}, 0, [&](const Spot& spot, dvec2 half) {
            // Cells stand without a gap, so neighbours share a wall line. The walls reach 1
            // further towards the border, to meet the wall of the room.
            for (double side : {-half.x, half.x})
                Block(spot, {side - 0.5, -half.y - 1}, {side + 0.5, half.y}, 1.5, 1.14f);
            bed({spot.To({-half.x + 4.4, -half.y + 6}), spot.along}, {2.9, 5.4});
            for (double bar = -half.x + 1.3; bar < half.x; bar += 1.7)
                if (bar < 1 || bar > 5) Face(Low, spot, {bar - 0.3, half.y - 0.7}, {bar + 0.3, half.y + 0.3}, 0.62f);
        });
    if (kind == "tables")
        SetGrid(land, {7.5, 6.5}, {24, 19}, 6, [&](const Spot& spot, dvec2) {
            // Six seats, three at each long side of the table, with their blocks partly beyond its
            // edge and inside the claimed place.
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
        // Shelves along the walls come first. Those in the middle need a room of 14, which keeps
        // an aisle between the two.
        alongWalls({19, 4.6}, 1.4, shelf);
        SetGrid(land, {9.5, 2.3}, {25, 15}, 14, shelf);
    }
    if (kind == "crates") {
        const Build crate = [&](const Spot& spot, dvec2 half) {
            Block(spot, -half, half, 1.9, 1.13f);
            Face(Low, spot, -half + 0.6, half - 0.6, 0.92f);
            // The way from the spot to its point (1, 1), which is the diagonal of a square crate
            // whatever its turn.
            const Spot brace{spot.at, glm::normalize(spot.To({1, 1}) - spot.at)};
            Face(Low, brace, {-half.x * 1.2, -0.4}, {half.x * 1.2, 0.4}, 1.1f);
        };
        // Rows at 6.6 and 14 from the border. The second has shorter runs and wider lanes, so it
        // looks like a loose pile before a closed one.
        for (int row = 0; row < 2; row++)
            SetRow(land,
                   {wall + 4 + row * 7.4, {5.4, 5.4}, {7.4, 7.4}, 0.5, {0.5, row ? 1.5 : 3.5}, {7, row ? 40.0 : 22.0}},
                   crate);
        SetGrid(land, {7.6, 7.6}, {25, 23}, 22, [&](const Spot& spot, dvec2) { // stacks in large halls
            // Four places of 3.4 around the middle, 0.6 apart, of which about a quarter stay
            // empty.
            for (dvec2 part : {dvec2(-3.7, 3.7), dvec2(3.7, 3.7), dvec2(3.7, -3.7), dvec2(-3.7, -3.7)})
                if (Chance() < 0.75) crate({spot.To(part), spot.along}, dvec2(3.4));
        });
    }
    if (kind == "pillars")
        SetGrid(land, {2.6, 2.6}, {21, 21}, 7, [&](const Spot& spot, dvec2) {
            Block(spot, dvec2(-2.6), dvec2(2.6), 1, 0.92f);
            // The shaft goes to High, with a shadow much longer than that of its low base.
            CastRoundShadow(High, spot.at, 1.9, 5);
            Disc(High, spot.at, 1.9, 0, 1.2f, 0.25f);
        });
    if (kind == "stalls")
        SetGrid(land, {4.6, 3.3}, {13, 12}, 5, [&](const Spot& spot, dvec2 half) {
            if (Chance() < 0.15) return;
            Block(spot, -half, half, 2.2, 1.2f);
            for (double at = -half.x; at < half.x; at += 2.3) // a striped awning
                Face(Low, spot, {at, -half.y}, {at + 1.15, half.y}, 0.86f);
            Face(Low, spot, {-half.x, 0}, {half.x, 0.5}, 1.35f);
        });
    if (kind == "cars")
        SetGrid(land, {2.9, 5}, {6.3, 13}, 4, [&](const Spot& spot, dvec2 half) {
            // Drawn before chance decides about the car, so empty places show their line too.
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
            // Each step reaches to the far end and the next covers the rest of it, as with the
            // strips of the tubes. The steps brighten from 0.72 to 1.16, and a light edge marks
            // where each begins.
            for (int i = 0; i < steps; i++) {
                const double from = -half.x + 2 * half.x * i / steps;
                Face(Low, spot, {from, -half.y}, {half.x, half.y}, 0.72f + 0.055f * float(i));
                Face(Low, spot, {from, -half.y}, {from + 0.6, half.y}, 1.22f);
            }
            for (double side : {-half.y, half.y - 0.7}) Face(Low, spot, {-half.x, side}, {half.x, side + 0.7}, 1.25f);
        });
}

// Most stand in groves, a few alone.
void Places::PlantTrees(const Land& land)
{
    // Without trees or without cells this is 0, so the loop and its remainder by the number of
    // cells aren't reached. For 4800 cells and trees at 0.25 there are 100 * 0.5 = 50 tries.
    const int tries = int(double(land.cells.size()) / 4 / 12 * std::sqrt(land.built->trees));
    std::vector<dvec2> trees;
    for (int i = 0; i < tries; i++) {
        const int cell = land.cells[_random() % land.cells.size()];
        const dvec2 at = _board.ground.Frame().Center(cell);
        const double radius = Between(1.7, 3.1);
        // The roughness changes slowly over the land and forms the groves; a higher value for
        // trees raises it as a whole, so the groves grow until they merge. Outside them 3 of 100
        // tries pass.
        const double grove = GetRoughness(at / 21.0, 1, 231) + 0.55 * land.built->trees;
        if (grove < 0.28 && Chance() > 0.03) continue;
        // Trees don't take cells, so this distance is what keeps them apart from each other. Their
        // crowns may still overlap and form a closed wood.
        if (std::ranges::any_of(trees, [&](dvec2 other) { return glm::distance(at, other) < 3.1; })) continue;
        if (!IsFree(land, {at, {1, 0}}, dvec2(radius * 0.8), radius + 1.8)) continue;
        trees.push_back(at);
    }
    // From the upper edge of the board downwards, so that the lower trees are added later than
    // those behind them.
    std::ranges::sort(trees, {}, [](dvec2 at) { return -at.y; });
    for (dvec2 at : trees) PlantTree(at, Between(1.8, 3.1));
}

void Places::DigCraters(const Land& land)
{
    const int tries = int(double(land.cells.size()) / 4 / 90 * land.built->craters);
    std::vector<Crater> craters;
    const GridFrame& frame = _board.ground.Frame();
    for (int i = 0; i < tries; i++) {
        const int cell = land.cells[_random() % land.cells.size()];
        // The third power makes small craters far more common than large ones: a draw of 0.5 gives
        // 1.6 + 20 * 0.125 = 4.1, a draw near 1 gives 21.6, or 31.6 on inactive land.
        const double size = Chance(), radius = 1.6 + (land.owner < 0 ? 30 : 20) * size * size * size;
        const dvec2 at = frame.Center(cell);
        // A cheap look at the middle first; the probes of the whole area follow further down.
        if (_board.room[cell] < radius * 1.25 + 1.5) continue;
        if (std::ranges::any_of(craters, [&](const Crater& other) {
                return glm::distance(at, other.middle) < 1.25 * (other.radius + radius);
            }))
            continue;
        if (_isTaken[cell] || !IsFree(land, {at, {1, 0}}, dvec2(radius), 2)) continue;
        // Small craters leave their cells free, so houses and trees may still stand there. Their
        // distance to other craters is kept by the list above.
        if (radius > 3) Take({at, {1, 0}}, dvec2(radius));
        craters.push_back({at, radius});
    }
    // Added at the end, since the list may already hold the crater that a piece stands in and
    // those of other lands.
    _craters.insert(_craters.end(), craters.begin(), craters.end());
}

float Places::GetFloor(int owner, dvec2 point, double pixel) const
{
    // The result is a factor for the lightness, so 1 leaves land without a floor as it is.
    // Inactive lands have negative owners and get no floor.
    if (owner < 0 || _lands[owner].built->floor.empty()) return 1;
    const Land& land = _lands[owner];
    const dvec2 way = Turn(land.turn), from = point - land.middle;
    // The point in the axes of the land, so that joints run the way its houses and rows do.
    const dvec2 at(glm::dot(from, way), way.x * from.y - way.y * from.x);
    // How much of a pixel a joint covers that comes back after each step.
    const auto joint = [&](double place, double step, double width) {
        // The distance to the nearest joint, turned into the covered part of a pixel, which keeps
        // thin joints from flickering in a small picture. A joint of 0.4 at a pixel of 1 would
        // reach 0.2 + 0.5 = 0.7 in its middle, so it is capped at its true share, 0.4.
        const double away = std::abs(place / step - std::round(place / step)) * step;
        return std::clamp((width / 2 - away) / pixel + 0.5, 0.0, std::min(1.0, width / pixel));
    };
    // Rounding down first gives the whole of a tile or board one value.
    const auto tone = [&](dvec2 part) { return GetRoughness(glm::floor(part) * 0.71 + 0.37, 1, 251); };
    const std::string& kind = land.built->floor;
    double light = 1;
    if (kind == "court" || kind == "track") { // lines beside the border, or lanes around the middle
        const GridFrame& frame = _board.ground.Frame();
        const dvec2 place = (point - frame.corner) / frame.cell - 0.5, in = glm::fract(place);
        // The last cell allowed still has neighbours to the right and in the next row: adding
        // width + 1 to the limit gives Count() - 1, the last of the grid.
        const int cell = std::clamp(frame.At(int(place.x), int(place.y)), 0, frame.Count() - frame.width - 2);
        const Cells<float>& room = _board.room;
        // The room is blended between four cell centres, because the bare values of the cells
        // would make stepped lines.
        const double away = glm::mix(glm::mix(room[cell], room[cell + 1], in.x),
                                     glm::mix(room[cell + frame.width], room[cell + frame.width + 1], in.x), in.y);
        const auto line = [&](double from) { return std::clamp((0.55 - std::abs(from)) / pixel + 0.5, 0.0, 1.0); };
        double lines = line(away - 9);
        // A track has lines at 9, 14, 19 and 24 from the border. A court has just the first, and
        // within it a line across the middle and a circle of 18.
        if (kind == "track")
            lines = std::max({lines, line(away - 14), line(away - 19), line(away - 24)});
        else if (away > 9)
            lines = std::max({lines, line(at.x), line(glm::length(at) - 18)});
        return float(0.96 + 0.24 * lines);
    }
    if (kind == "tiles") {
        constexpr double size = 6;
        const dvec2 tile = glm::floor(at / size);
        // The sum may be negative, and fmod would then give -1, so its size is taken first.
        light = (std::fmod(std::abs(tile.x + tile.y), 2) == 1 ? 1.03 : 0.965) + 0.025 * tone(at / size);
        light -= 0.10 * std::max(joint(at.x, size, 0.4), joint(at.y, size, 0.4));
    } else if (kind == "boards") {
        // Each row is shifted by 9.7 against the one before, so the ends of the boards, 24 long,
        // don't meet. The half added to the row keeps rounding errors from tipping it into the
        // next.
        const double row = std::floor(at.y / 3.6), shift = at.x + 9.7 * row;
        light = 1 + 0.07 * tone({shift / 24, row + 0.5});
        light -= 0.16 * std::max(joint(at.y, 3.6, 0.45), joint(shift, 24, 0.45));
    } else if (kind == "slabs") {
        // Odd rows move by 6, half a slab, as in masonry.
        const double row = std::floor(at.y / 7), shift = at.x + (std::fmod(std::abs(row), 2) == 1 ? 6 : 0);
        light = 1 + 0.05 * tone({shift / 12, row + 0.5});
        light -= 0.12 * std::max(joint(at.y, 7, 0.5), joint(shift, 12, 0.5));
    } else if (kind == "fields") { // strips of a few crops, ploughed along or across
        const dvec2 bent = at + 7.0 * dvec2(GetRoughness(point / 44.0, 2, 263), GetRoughness(point / 44.0, 2, 265));
        // Strips are 21 wide, and the length of the fields in them varies with the strip around
        // 40. The row is shifted by the strip as well, so the borders of neighbouring fields are
        // offset.
        const double strip = std::floor(bent.y / 21), length = 40 + 17 * GetRoughness({strip * 0.71, 0.4}, 1, 267);
        const double row = bent.x + 17 * strip;
        const double crop = GetRoughness(dvec2(std::floor(row / length), strip) * 0.71 + 0.37, 1, 253);
        // The value of the crop sets the lightness, and its sign decides whether the furrows, 2.7
        // apart, run across the strip or along it.
        light = 1 + 0.22 * crop - 0.06 * joint(crop > 0 ? bent.x : bent.y, 2.7, 1.1);
        light -= 0.10 * std::max(joint(bent.y, 21, 1.2), joint(row, length, 1.2));
    } else if (kind == "terraces") { // they go down towards the viewer, each held by a wall
        constexpr double step = 9;
        // The share rises from 0 to 1 within a terrace and brightens it upwards from 0.95 to 1.05.
        // The dark wall lies where the next one begins, and a light edge 1.5 above it.
        const double up = point.y + 11 * GetRoughness(point / 70.0, 2, 255), share = up / step - std::floor(up / step);
        light = 0.95 + 0.10 * share - 0.34 * joint(up, step, 1.5) + 0.22 * joint(up - 1.5, step, 1.1);
    } else if (kind == "sand") { // rippled by wind and tides
        const double ripple = point.y + 0.4 * point.x + 16 * GetRoughness(point / 38.0, 3, 257);
        // Ripples are full up to a pixel of 0.5 and gone from 1.5 on, where they would be too fine
        // for the picture.
        light = 1.03 + 0.035 * std::sin(ripple * 1.1) * std::clamp(1.5 - pixel, 0.0, 1.0);
    } else if (kind == "grating") {
        light = 0.92 + 0.12 * std::max(joint(at.x, 2.4, 0.8), joint(at.y, 4.8, 0.8));
        // A wider frame every 24 units comes on top of the fine bars, so a crossing of both is the
        // brightest.
        light += 0.08 * std::max(joint(at.x, 24, 1.2), joint(at.y, 24, 1.2));
    }
    return float(light);
}
