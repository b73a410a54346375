/*
 * Paints a finished board into pictures: the whole view, or land, sea and ground as separate
 * layers of data. The constructor does the heavy work once and fills grids with one value per cell
 * for coverage, owners, distances, height, places and compass. The drawing methods are const and
 * only read these grids, mostly through GetWater and GetLand, which give one cell's colour. Cells
 * are sized by the wanted scale and have nothing to do with the ground's own grid, whose bounds
 * only tell where the board ends.
 */
#include "BoardPainter.h"
#include "Distances.h"
#include "Raster.h"
#include "Roughness.h"
#include <algorithm>
#include <cmath>

constexpr glm::vec3 masonry{0.78f, 0.74f, 0.67f}, slate{0.33f, 0.39f, 0.48f}, trodden{0.80f, 0.70f, 0.52f},
    neon{0.55f, 0.93f, 1.00f};

// A bell curve, without the work where it is nothing.
static float GetBell(float away)
{
    return away < 11 ? std::exp(-away * away) : 0;
}

// The corners are in board units and scale is the number of cells per unit. Coverage comes first,
// as distances are measured from it, then the land's height, which needs the distance to the
// coast.
BoardPainter::BoardPainter(const Board& board, const Places& places, glm::dvec2 low, glm::dvec2 high, double scale,
                           bool hasWater)
    : _deepWater(board.source.sea[0]), _openWater(board.source.sea[1]), _coastWater(board.source.sea[2])
{
    _frame.corner = low;
    _frame.cell = 1 / scale;
    _frame.width = int((high.x - low.x) * scale);
    _frame.height = int((high.y - low.y) * scale);
    const GridFrame& ground = board.ground.Frame();
    _boardLow = ground.corner;
    _boardHigh = ground.corner + glm::dvec2(ground.width, ground.height) * ground.cell;
    _land.assign(_frame.Count(), 0);
    _colors.assign(_frame.Count(), glm::vec3(0));

    Cells<char> isBorder(_frame.Count()), isContinentEdge(_frame.Count());
    _owners.assign(_frame.Count(), -1);
    Cells<int>& owners = _owners;
    // share is scratch space for all calls of fill and has to be all 0 between them.
    Cells<float> share(_frame.Count()), afloat(_frame.Count());
    // Calls with each cell that the rings cover, and how much of it.
    const auto fill = [&](const std::vector<Ring>& rings, const auto& call) {
        glm::dvec2 low(1e9), high(-1e9);
        for (const Ring& ring : rings)
            for (glm::dvec2 point : ring) low = glm::min(low, point), high = glm::max(high, point);
        // Rings that end before the frame's lower corner on either axis can't cover a cell.
        if (glm::any(glm::lessThan(high, _frame.corner))) return;
        FillRings(_frame, rings, share);
        // Widened by a cell or two so that partly covered cells at the rim are met too. Each cell
        // is set back to 0 here, or the next rings would inherit it.
        _frame.EachIn(low - _frame.cell, high + 2 * _frame.cell, [&](int cell) {
            if (share[cell] > 0) call(cell, share[cell]);
            share[cell] = 0;
        });
    };
    for (const Board::Territory& territory : board.territories) {
        std::vector<Ring> rings = board.borders.GetRings(territory.source->id);
        const glm::vec3 color =
            territory.source->owner.value_or(board.source.continents[territory.source->continent].color);
        const auto paint = [&](int cell, float covered) {
            // Half a cell's cover makes the territory its owner, while colour and land add up by
            // share so that edges come out smooth.
            if (covered >= 0.5f) owners[cell] = territory.source->id;
            _land[cell] += covered;
            _colors[cell] += color * territory.tone * covered;
        };
        fill(rings, paint);
        // A territory linked across the map's edge is painted a second time at its mirror, under
        // the same id, so the copy has borders as well.
        if (!territory.mirror) continue;
        for (Ring& ring : rings)
            for (glm::dvec2& point : ring) point += *territory.mirror;
        fill(rings, paint);
    }
    const int inactives = int(board.source.inactives.size());
    for (int i = 0; i < inactives; i++) {
        // When the source has boats, the last of the inactive areas is taken for them.
        const bool areBoats = !board.source.boats.empty() && i == inactives - 1;
        fill(board.borders.GetRings(Ground::firstInactive - i), [&](int cell, float covered) {
            _land[cell] += covered;
            _colors[cell] += board.source.inactiveColor * covered;
            if (areBoats) afloat[cell] = covered;
        });
    }
    Cells<char> isWater(_frame.Count()), isLand(_frame.Count());
    for (int i = 0; i < _frame.Count(); i++) {
        // Turns the weighted sum into a mean and must come before the limit below. Where two lands
        // cover 0.6 and 0.5 of a cell, the sum is divided by 1.1, not by 1.
        if (_land[i] > 0) _colors[i] /= _land[i];
        _land[i] = std::min(_land[i], 1.f);
        isWater[i] = _land[i] < 0.5f;
        isLand[i] = !isWater[i] && afloat[i] <= 0; // it is deep below boats
        if (i < _frame.width || owners[i] < 0) continue;
        for (int other : {owners[i - 1], owners[i - _frame.width]}) {
            if (other < 0 || other == owners[i]) continue;
            // Only borders between territories count; beside inactive land or water nothing is
            // marked.
            isBorder[i] = true;
            if (board.territories[other].source->continent != board.territories[owners[i]].source->continent)
                isContinentEdge[i] = true;
        }
    }
    _toCoast = GetDistances(_frame, isWater);
    _toBorder = GetDistances(_frame, isBorder);
    _toContinent = GetDistances(_frame, isContinentEdge);
    RaiseLand(board, places);
    // Without water these two grids stay empty. GetWater and DrawSea read them, so whoever draws
    // water has to ask for it here.
    if (hasWater) {
        _toLand = GetDistances(_frame, isLand);
        _shadow = _land;
        // The blurred land is the shadow that GetWater looks up with an offset.
        Blur(_frame, _shadow, int(std::lround(2.2 / _frame.cell)));
    }
    // Reads the owners and fills the built and painted grids that GetLand needs.
    DrawPlaces(places, board.source.lampColor);
    _compass.assign(_frame.Count(), 0);
    for (const BoardSource::Stroke& compass : board.compass)
        DrawCompass(compass.line[0], glm::normalize(compass.line[1] - compass.line[0]), compass.width / 2);
}

// Four long points and four short ones, one half of each in the light, within two rings, and an N above the first.
void BoardPainter::DrawCompass(glm::dvec2 middle, glm::dvec2 north, double radius)
{
    // North turned clockwise by a right angle: (0, 1) gives (1, 0).
    const glm::dvec2 east(north.y, -north.x);
    const auto at = [&](double turn, double away) {
        return middle + radius * away * (std::sin(turn) * east + std::cos(turn) * north);
    };
    Cells<float> dark(_frame.Count());
    for (int i = 0; i < 8; i++) {
        // The first four rounds give 1, 3, 5, 7, the diagonal points; the last four give 0, 2, 4,
        // 6, the long ones.
        const int point = i < 4 ? i * 2 + 1 : i * 2 - 8; // the short ones first
        const double turn = point * M_PI / 4, length = point % 2 ? 0.62 : 1;
        const glm::dvec2 tip = at(turn, length);
        // Each point is split along its axis: the half on its counterclockwise side goes to the
        // light grid, the other to the dark one.
        for (int side : {-1, 1})
            FillRings(_frame, {{middle, at(turn + side * M_PI / 8, 0.2), tip}}, side < 0 ? _compass : dark);
    }
    std::vector<Ring> rings;
    // Outer and inner edges in pairs, for one band 0.025 of the radius wide and a fainter one of
    // 0.01.
    for (double away : {0.80, 0.775, 0.72, 0.71}) {
        Ring& ring = rings.emplace_back();
        for (int i = 0; i < 72; i++) ring.push_back(at(i * M_PI / 36, away));
    }
    const auto letter = [&](std::initializer_list<glm::dvec2> corners) {
        Ring& ring = rings.emplace_back();
        // The letter's foot stands at 1.06 of the radius, clear of the long points, and its top at
        // 1.32.
        for (glm::dvec2 corner : corners)
            ring.push_back(middle + radius * (corner.x * east + (1.06 + corner.y) * north));
    };
    letter({{-0.1, 0},
            {-0.1, 0.26},
            {-0.045, 0.26},
            {0.05, 0.1},
            {0.05, 0.26},
            {0.1, 0.26},
            {0.1, 0},
            {0.045, 0},
            {-0.05, 0.16},
            {-0.05, 0}});
    Cells<float> circles(_frame.Count());
    FillRings(_frame, rings, circles);
    // Light halves count 1 and dark ones 0.35. Rings and letter add 0.6 only where no point lies,
    // so they seem to pass behind.
    for (int i = 0; i < _frame.Count(); i++)
        _compass[i] = std::min(1.f, _compass[i]) + std::min(0.35f, dark[i] * 0.35f) +
                      (_compass[i] + dark[i] > 0 ? 0 : 0.6f * circles[i]);
}

// Lifts the cells around each piece of the line, highest on the crest, with noise for its course
// and its spurs.
void BoardPainter::RaiseMountains(const BoardSource::Stroke& range)
{
    // The length of the pieces already done, so the pattern of spurs runs on across a corner
    // instead of starting anew.
    double walked = 0;
    for (size_t i = 0; i + 1 < range.line.size(); i++) {
        const glm::dvec2 a = range.line[i], b = range.line[i + 1], along = b - a;
        const double reach = range.width * 2 + 8;
        _frame.EachIn(glm::min(a, b) - reach, glm::max(a, b) + reach, [&](int cell) {
            glm::dvec2 point = _frame.Center(cell);
            if (GetDistance(point, a, b) > reach) return;
            // The cell's place is shifted by noise before measuring, which makes the crest wander
            // off the straight line.
            point += 4.0 * glm::dvec2(GetRoughness(point / 16.0, 2, 91), GetRoughness(point / 16.0, 2, 95));
            const double t = GetShare(point, a, b);
            const double away = glm::distance(point, a + along * t), slope = away / (range.width / 2);
            // A crest with spurs to both sides.
            const double side = along.x * (point.y - a.y) - along.y * (point.x - a.x) > 0 ? 100 : 0;
            // Largest where the noise crosses 0, which gives narrow ridges. The two sides read the
            // noise 100 apart, so their spurs don't mirror each other.
            const double spur =
                1 - std::abs(GetRoughness({(walked + t * glm::length(along)) / 5, side + away / 17}, 2, 51));
            // 1 on the crest, where slope is 0 and spurs have no effect. At slope 1 it is 0.37
            // without a spur and 0.37 * 2.2 = 0.81 on a full one.
            const double height = std::exp(-slope * slope) * (1 + 1.2 * spur * spur * std::min(1.0, slope * 1.6));
            // The larger one counts, as a sum would pile up a peak where two pieces meet.
            _mountains[cell] = std::max(_mountains[cell], float(height));
        });
        walked += glm::length(along);
    }
}

// A bowl with a rim whose outside fades into the plain.
void BoardPainter::DigCrater(const Places::Crater& crater)
{
    const double reach = crater.radius * 1.9;
    _frame.EachIn(crater.middle - reach, crater.middle + reach, [&](int cell) {
        const glm::dvec2 point = _frame.Center(cell);
        const double away = glm::distance(point, crater.middle) / crater.radius +
                            0.07 * GetRoughness(point / (2 + crater.radius * 0.5), 2, 241);
        // Wider craters are deeper: a radius of 10 gives 0.59, and from 45 on the limit of 2.2
        // holds.
        const double deep = std::min(0.13 + 0.046 * crater.radius, 2.2); // a mountain is 1
        // The floor is flat at -0.75 out to about 0.4 of the radius. Bowl and outer slope both
        // give 0.5 at the rim, so they meet without a step.
        const double height = away < 1 ? std::max(away * away * 1.5 - 1, -0.75) : 0.5 * std::exp((1 - away) * 5);
        // The fade reaches 0 at 1.9, the same share at which the cells end, so no seam shows.
        // Craters are added to what is there and so cut into mountains as well.
        _mountains[cell] += float(deep * height * (1 - glm::smoothstep(1.6, 1.9, away)));
    });
}

// Calls with each cell that a shape covers, and how much of it.
void BoardPainter::EachInside(const Shape& shape,
                              const std::function<void(int cell, float share, glm::dvec2 point)>& call) const
{
    // The width over which the rim fades, at least one cell so that hard shapes are smoothed too.
    const double edge = std::max(_frame.cell, double(shape.soft));
    glm::dvec2 low = shape.middle - shape.radius, high = shape.middle + shape.radius;
    // A shape with corners is a polygon; without them it is a disc around its middle, or a ring if
    // it has a hole.
    if (!shape.corners.empty()) low = high = shape.corners[0];
    for (glm::dvec2 corner : shape.corners) low = glm::min(low, corner), high = glm::max(high, corner);
    if (glm::any(glm::lessThan(high + edge, _frame.corner))) return;
    std::vector<double> lengths; // of the sides, by the corner where each ends
    // The lower limit keeps two equal corners from causing a division by 0.
    for (size_t i = 0, j = shape.corners.size() - 1; i < shape.corners.size(); j = i++)
        lengths.push_back(std::max(1e-9, glm::distance(shape.corners[i], shape.corners[j])));
    _frame.EachIn(low - edge, high + edge, [&](int cell) {
        const glm::dvec2 point = _frame.Center(cell);
        double inside = 1e9;
        // The distance to the left of each side, of which the least counts. That is right for
        // convex shapes whose corners run counterclockwise.
        for (size_t i = 0, j = shape.corners.size() - 1; i < shape.corners.size(); j = i++) {
            const glm::dvec2 side = shape.corners[i] - shape.corners[j], from = point - shape.corners[j];
            inside = std::min(inside, (side.x * from.y - side.y * from.x) / lengths[i]);
        }
        if (shape.corners.empty()) {
            const double away = glm::distance(point, shape.middle);
            inside = std::min(shape.radius - away, shape.hole > 0 ? away - shape.hole : shape.radius);
        }
        // Exactly on the rim the share is half: with an edge of 0.5, a point 0.125 outside gets
        // 0.25.
        const double share = std::clamp(inside / edge + 0.5, 0.0, 1.0);
        if (share > 0) call(cell, float(share), point);
    });
}

void BoardPainter::DrawPlaces(const Places& places, glm::vec3 lamplight)
{
    _built.assign(_frame.Count(), 0);
    _tone.assign(_frame.Count(), 1);
    _paint.assign(_frame.Count(), glm::vec4(0));
    EachRow(_frame, [&](int y) {
        for (int cell = _frame.At(0, y); cell < _frame.At(0, y + 1); cell++)
            _tone[cell] = places.GetFloor(_owners[cell], _frame.Center(cell), _frame.cell);
    });
    Cells<float> shadows(_frame.Count());
    // Within a layer all shadows fall before its faces are drawn, so they darken the ground and
    // lower layers but not the layer's own faces.
    for (const Places::Layer& layer : places.Layers()) {
        std::ranges::fill(shadows, 0.f);
        for (const Shape& shape : layer.shadows)
            EachInside(shape, [&](int cell, float share, glm::dvec2) {
                // The darkest shadow counts, so shadows that overlap within a layer don't add up.
                shadows[cell] = std::max(shadows[cell], share * shape.light);
            });
        for (int cell = 0; cell < _frame.Count(); cell++) _tone[cell] *= 1 - shadows[cell];
        for (const Shape& shape : layer.faces) {
            // Colours are stored multiplied by alpha, as GetLand expects. A shape of another
            // colour keeps alpha 0: it shapes the light but lets the land's colour through.
            glm::vec4 paint(0);
            if (shape.color == Shape::Color::Masonry) paint = glm::vec4(masonry, 1) * 0.85f;
            if (shape.color == Shape::Color::Slate) paint = glm::vec4(slate, 1);
            if (shape.color == Shape::Color::Earth) paint = glm::vec4(trodden, 1) * 0.9f;
            if (shape.color == Shape::Color::Light) paint = glm::vec4(neon, 1);
            if (shape.color == Shape::Color::Lamp) paint = glm::vec4(lamplight, 1);
            EachInside(shape, [&](int cell, float share, glm::dvec2 point) {
                float light = shape.light;
                // Brighter towards the upper left and darker on the far side, by about the bulge
                // at the rim.
                if (shape.bulge != 0)
                    light +=
                        shape.bulge * float(glm::dot(point - shape.middle, glm::dvec2(-0.65, 0.76)) / shape.radius);
                _tone[cell] = glm::mix(_tone[cell], light, share);
                // Covers add up without passing 1: two halves make 0.75.
                _built[cell] += (1 - _built[cell]) * share;
                _paint[cell] = glm::mix(_paint[cell], paint, share);
            });
        }
    }
}

// Builds the height that GetLand lights: a shelf along the coast, noise for hills and folds
// further in, and the mountains and craters on top. Water stays at 0.
void BoardPainter::RaiseLand(const Board& board, const Places& places)
{
    _mountains.assign(_frame.Count(), 0);
    for (const BoardSource::Stroke& range : board.mountains) RaiseMountains(range);
    for (const Places::Crater& crater : places.Craters()) DigCrater(crater);
    _height.assign(_frame.Count(), 0);
    EachRow(_frame, [&](int y) {
        for (int x = 0; x < _frame.width; x++) {
            const int i = _frame.At(x, y);
            if (_toCoast[i] <= 0) continue;
            const glm::dvec2 point = _frame.Center(i);
            // A steep rise within the first few units and a slow one behind it, together 4.2 at
            // most.
            const float shelf = 2.2f * (1 - std::exp(-_toCoast[i] / 2.2f)) + 2.f * (1 - std::exp(-_toCoast[i] / 14));
            const auto hills = float(GetRoughness(point / 26.0, 5, 41));
            const auto folds = float(1 - std::abs(GetRoughness(point / 38.0, 4, 61)));
            // Hills and folds grow from nothing at the coast to their full height 16 units inland,
            // so the shore keeps its even slope.
            const float inland = glm::smoothstep(0.f, 16.f, _toCoast[i]);
            const float peaks = _mountains[i] == 0 ? 0 : float(GetRoughness(point / 8.0, 3, 51));
            const float mountains = _mountains[i] * (5.5f + 2.5f * peaks) * glm::smoothstep(0.f, 8.f, _toCoast[i]);
            // What takes no part in play keeps still, and built ground is level.
            float calm = _owners[i] < 0 ? 0.4f : 0.5f + 0.5f * float(std::min(1.0, board.source.wild));
            if (places.IsLevel(_owners[i])) calm *= 0.35f;
            // Calm weakens hills and folds fully but mountains to no less than half: on level
            // ground of a wild territory it is 0.35, while its mountains keep 0.5.
            _height[i] = shelf + calm * inland * (1.6f * hills + 1.8f * folds * folds * folds) +
                         std::max(calm, 0.5f) * mountains;
        }
    });
    // At least one cell, since GetLand takes differences of neighbours and would show each jagged
    // step as a speck.
    Blur(_frame, _height, std::max(1, int(0.5 / _frame.cell)));
}

// Needs the grids that the constructor makes only with water. Colours run from coast to open to
// deep by the distance to land, with rings, compass and shadow laid over them.
glm::vec3 BoardPainter::GetWater(int cell) const
{
    const glm::dvec2 point = _frame.Center(cell);
    const float away = _toLand[cell];
    const auto swell = float(GetRoughness(point / 90.0, 4, 71));
    // At 85 units from land the depth is 0.63 before the swell shifts it.
    const float depth = std::clamp(1 - std::exp(-away / 85) + 0.16f * swell, 0.f, 1.f);
    glm::vec3 color = glm::mix(_openWater, _deepWater, depth);
    color = glm::mix(color, _coastWater, 0.75f * std::exp(-away / 9) + 0.16f * std::exp(-away / 34));
    float ring = 0;
    const float wobble = away + 1.2f * float(GetRoughness(point / 12.0, 1, 81));
    // Pale lines follow the coast at 7.5, 15 and 22.5 units, with strengths 0.26, 0.13 and 0.09.
    for (int i = 1; i <= 3; i++) ring += GetBell(std::abs(wobble - 7.5f * float(i)) / 0.65f) * 0.26f / float(i);
    color = glm::mix(color, glm::mix(_coastWater, glm::vec3(1), 0.7f), ring);
    color = glm::mix(color, _coastWater, 0.30f * std::min(1.f, _compass[cell]));
    // The land's shadow falls to the lower right.
    const glm::ivec2 from =
        glm::ivec2(cell % _frame.width, cell / _frame.width) + glm::ivec2(glm::dvec2(-2.2, 3.0) / _frame.cell);
    // Looks to the upper left for the land that would cast a shadow here; beyond the frame there
    // is none.
    const float shadow = _frame.Has(from.x, from.y) ? _shadow[_frame.At(from.x, from.y)] : 0;
    return color * (1 - 0.62f * shadow);
}

glm::vec3 BoardPainter::GetLand(int cell, glm::vec3 color) const
{
    const int x = cell % _frame.width, y = cell / _frame.width;
    // The slope needs a neighbour on each side, so cells on the frame's rim come back unlit.
    if (x < 1 || y < 1 || x >= _frame.width - 1 || y >= _frame.height - 1) return color;
    // Two neighbours lie two cells apart, so half of one over the cell's size makes the slope the
    // same at any scale.
    const auto scale = float(0.5 / _frame.cell);
    const glm::vec3 normal =
        glm::normalize(glm::vec3((_height[cell - 1] - _height[cell + 1]) * scale,
                                 (_height[cell - _frame.width] - _height[cell + _frame.width]) * scale, 1.6f));
    const glm::vec3 sun = glm::normalize(glm::vec3(-0.55f, 0.65f, 0.85f));
    // Divided by the sun's height so that flat ground gets exactly 1. Built cells go to 1 as well,
    // because their light is in the tone already.
    const float light = glm::mix(std::max(0.15f, glm::dot(normal, sun) / sun.z), 1.f, _built[cell]);
    const glm::vec4 paint = _paint[cell];
    color = (color * (1 - paint.a) + glm::vec3(paint)) * (0.42f + 0.60f * light) * _tone[cell];
    // Only slopes turned to the sun exceed 1, and they get a warm gleam.
    color += glm::vec3(1.f, 0.93f, 0.78f) * 0.22f * std::pow(std::max(0.f, light - 1.f), 1.2f);
    // Borders are cut into the land, deeper between continents.
    const float border = GetBell(_toBorder[cell] / 0.75f), edge = GetBell(_toContinent[cell] / 1.5f);
    // Paint covers the cut of a border, so it doesn't run through buildings.
    color *= 1 - (1 - paint.a) * (0.55f * std::max(border, edge) + 0.10f * std::exp(-_toBorder[cell] / 5));
    // A thin dark line holds the coast together.
    return color * (0.55f + 0.45f * glm::smoothstep(0.f, 1.3f, _toCoast[cell]));
}

// 0 up to 4 units inside the board's nearest edge and outside it, 1 from 110 on, and half at 57.
float BoardPainter::GetNearness(glm::dvec2 point) const
{
    const glm::dvec2 inward = glm::min(point - _boardLow, _boardHigh - point);
    return glm::smoothstep(4.f, 110.f, float(std::min(inward.x, inward.y)));
}

Picture BoardPainter::DrawCells(const std::function<glm::vec3(int cell)>& getColor) const
{
    Picture picture({_frame.width, _frame.height});
    EachRow(_frame, [&](int y) {
        for (int x = 0; x < _frame.width; x++) {
            // A grain below one step hides the steps of dark colours.
            const float grain = float((x * 7 + y * 13 + (x * y) % 5) % 16) / 16;
            // Scaling to 254 leaves room for the grain, which is at most 15/16, so the sum stays
            // below 255 and can't wrap around. The cut to whole numbers turns the grain into a
            // pattern of neighbouring steps.
            picture.At(x, y) = glm::u8vec4(glm::clamp(getColor(_frame.At(x, y)), 0.f, 1.f) * 254.f + grain, 255);
        }
    });
    return picture;
}

Picture BoardPainter::Draw() const
{
    return DrawCells([&](int cell) {
        glm::vec3 color{0};
        // Coast cells mix both by the land's share; cells that are all land skip the water and its
        // costly noise.
        if (_land[cell] < 1) color += GetWater(cell) * (1 - _land[cell]);
        if (_land[cell] > 0) color += GetLand(cell, _colors[cell]) * _land[cell];
        // Lands beyond the board's edge lie in the dark.
        return glm::mix(_deepWater * 0.8f, color, GetNearness(_frame.Center(cell)));
    });
}

Picture BoardPainter::DrawLand() const
{
    // Middle grey takes the place of the territories' colours, so the picture holds light, relief,
    // borders and paint alone.
    Picture picture = DrawCells([&](int cell) { return GetLand(cell, glm::vec3(0.5f)); });
    for (int cell = 0; cell < _frame.Count(); cell++) {
        const float own = _paint[cell].a;
        if (own <= 0) continue;
        glm::u8vec4& pixel = picture.pixels[cell];
        // Full paint halves alpha, 255 * 0.5 + 0.5 giving 128, and bare land keeps 255. The 0.5
        // rounds to the nearest step.
        pixel = glm::vec4(pixel) * (1 - own / 2) + 0.5f; // colours are stored multiplied by alpha
    }
    return picture;
}

// Stores numbers for the sea instead of colours, and needs a painter made with water.
Picture BoardPainter::DrawSea() const
{
    const auto half = float(_frame.cell / 2);
    return DrawCells([&](int cell) {
        // One distance that is positive in water and negative on land. Half a cell comes off on
        // both sides because the shore runs between the middles of two cells.
        const float away = _toLand[cell] > 0 ? _toLand[cell] - half : half - _toCoast[cell];
        // Red is fine and short, from -4 to 28 units with the shore at 0.125; green is coarse and
        // reaches 255 units. Blue holds the compass.
        return glm::vec3((away + 4) / 32, away / 255, std::min(1.f, _compass[cell]));
    });
}

Picture BoardPainter::DrawGround() const
{
    // A copy is blurred, so the sharp mountains remain for the sum below and the wide slopes
    // around them are added.
    Cells<float> foothills = _mountains;
    Blur(_frame, foothills, int(std::lround(7 / _frame.cell)));
    return DrawCells([&](int cell) {
        // Red holds the relief, green the distance to the coast up to 64 units and blue that to a
        // border up to 24; DrawCells cuts off what lies beyond.
        return glm::vec3(0.25f * _mountains[cell] + 0.9f * foothills[cell], _toCoast[cell] / 64, _toBorder[cell] / 24);
    });
}
