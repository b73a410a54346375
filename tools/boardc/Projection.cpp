/*
 * Turns places of the source into board units. The constructor first finds each land's island
 * group, and on a globe then gathers the rounds of pushes that even out the provinces and fits the
 * result into the home view. After that a point runs through Flatten, Stretch, the shift of its
 * island group and the home view's ToBoard; Coast also roughens it. Board and coast are held by
 * reference, so both must outlive the projection, and the coast must keep its order, as _islands
 * goes by index.
 */
#include "Projection.h"
#include "Roughness.h"
#include <algorithm>
#include <cmath>

// A smooth rising curve through the pairs, straight on beyond both ends.
static double Interpolate(const std::vector<glm::dvec2>& pairs, double x)
{
    // Needs at least two pairs with x strictly rising, since slopes divide by the step in x.
    const auto slope = [&](size_t i) { return (pairs[i + 1].y - pairs[i].y) / (pairs[i + 1].x - pairs[i].x); };
    const size_t last = pairs.size() - 1;
    if (x <= pairs[0].x) return pairs[0].y + (x - pairs[0].x) * slope(0);
    if (x >= pairs[last].x) return pairs[last].y + (x - pairs[last].x) * slope(last - 1);
    size_t i = 0;
    while (x > pairs[i + 1].x) i++;
    // The harmonic mean of the neighbours' slopes never overshoots.
    const auto tangent = [&](size_t k) {
        if (k == 0) return slope(0);
        if (k == last) return slope(last - 1);
        // Slopes 1 and 3 give 2 * 1 * 3 / 4 = 1.5, nearer the flatter one. Neighbouring slopes
        // need the same sign, or their sum could be 0.
        return 2 * slope(k - 1) * slope(k) / (slope(k - 1) + slope(k));
    };
    const double width = pairs[i + 1].x - pairs[i].x, t = (x - pairs[i].x) / width;
    const double a = tangent(i) * width, b = tangent(i + 1) * width, rise = pairs[i + 1].y - pairs[i].y;
    // A cubic in t: at 0 it gives this pair's y, at 1 the terms add up to rise, so the pieces meet
    // with equal slope.
    return pairs[i].y + t * (a + t * (3 * rise - 2 * a - b + t * (a + b - 2 * rise)));
}

Projection::Projection(const BoardSource& board, const std::vector<Land>& coast, const Provinces& provinces)
    : _board(board), _coast(coast), _view(HomeView::Of(board.id))
{
    // The order matters: Fit skips lands by their island group and measures them through Even,
    // which needs the pushes. Without a globe neither is used.
    for (const Land& land : coast) _islands.push_back(GetIslands(land));
    if (!board.globe) return;
    FindPushes(provinces);
    Fit(provinces);
}

// Every land keeps its true size, however far from the middle it lies.
glm::dvec2 Projection::SeeFromAbove(glm::dvec2 point) const
{
    const BoardSource::Globe& globe = *_board.globe;
    const double east = glm::radians(point.x - globe.center.x), north = glm::radians(point.y),
                 center = glm::radians(globe.center.y), turn = glm::radians(globe.turn);
    const double ahead = std::cos(north) * std::cos(east);
    // An equal-area projection, up to one constant factor. Facing is 2 at the center and 0 on the
    // far side of the globe, where the lower bound of 1e-3 avoids a division by 0.
    const double facing = 1 + std::sin(center) * std::sin(north) + std::cos(center) * ahead;
    const glm::dvec2 flat =
        glm::dvec2(std::cos(north) * std::sin(east), std::cos(center) * std::sin(north) - std::sin(center) * ahead) /
        std::sqrt(std::max(facing, 1e-3));
    return globe.stretch * glm::dvec2(flat.x * std::cos(turn) - flat.y * std::sin(turn),
                                      flat.x * std::sin(turn) + flat.y * std::cos(turn));
}

glm::dvec2 Projection::Even(glm::dvec2 point, size_t firstRound) const
{
    for (size_t round = firstRound; round < _pushes.size(); round++) {
        glm::dvec2 moved = point;
        // All pushes of a round measure from the unmoved point, so their order makes no
        // difference.
        for (const Push& push : _pushes[round]) {
            const glm::dvec2 from = point - push.middle;
            const double away = glm::length(from) / push.radius;
            // The factor climbs from 0 at the middle to 1 at the radius and falls with the square
            // beyond, without a jump at the rim. A point on the rim moves by growth * radius.
            moved += from * push.growth * (away < 1 ? away * (4 - 3 * away) : 1 / (away * away));
        }
        point = moved;
    }
    return point;
}

// Small territories push the land around them away, large ones draw it in.
void Projection::FindPushes(const Provinces& provinces)
{
    const double even = _board.globe->even;
    if (even == 0 || provinces.IsEmpty()) return;
    std::vector<std::pair<int, Ring>> rings; // with their group
    for (size_t i = 0; i < _coast.size(); i++) {
        if (provinces.GetGroup(int(i)) < 0) continue;
        for (Ring ring : _coast[i].rings) {
            for (glm::dvec2& point : ring) point = SeeFromAbove(point);
            rings.emplace_back(provinces.GetGroup(int(i)), std::move(ring));
        }
    }
    std::vector<double> goals;
    for (int round = 0; round < 12; round++) {
        std::vector<glm::dvec3> sums(provinces.Groups().size(), glm::dvec3(0)); // of places, and the area
        double area = 0, territories = 0;
        for (const auto& [group, ring] : rings) {
            for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++) {
                // The signed area of a triangle with the origin. Outer rings must run
                // counterclockwise for a positive sum; holes that run the other way take their
                // area off. The places are weighted by it, so dividing by z later gives the
                // centroid.
                const double part = (ring[j].x * ring[i].y - ring[j].y * ring[i].x) / 2;
                sums[group] += glm::dvec3((ring[i] + ring[j]) / 3.0 * part, part);
                area += part;
            }
        }
        for (const auto& group : provinces.Groups()) territories += double(group.size());
        // Goals are set in the first round only, as the list is full afterwards, so later rounds
        // don't chase a changing total. With an average of 100, a lone territory of 25 and even at
        // 0.5, the goal is 10 * 5 = 50; even at 1 would make it 100.
        for (size_t i = goals.size(); i < sums.size(); i++) {
            const auto sharers = double(provinces.Groups()[i].size());
            goals.push_back(sharers * std::pow(area / territories, even) * std::pow(sums[i].z / sharers, 1 - even));
        }
        std::vector<Push>& pushes = _pushes.emplace_back();
        // Each group counts as a circle of its area. Its rim moves a third of the way to the
        // goal's radius, as the groups disturb each other and are measured anew every round.
        for (size_t i = 0; i < sums.size(); i++)
            pushes.push_back({glm::dvec2(sums[i]) / sums[i].z, std::sqrt(sums[i].z / M_PI),
                              (std::sqrt(goals[i] / sums[i].z) - 1) / 3});
        // The rings already carry the earlier rounds, so only the newest one is applied.
        for (auto& [group, ring] : rings)
            for (glm::dvec2& point : ring) point = Even(point, _pushes.size() - 1);
    }
}

// The land in play fills what players and panels leave free of the home view.
void Projection::Fit(const Provinces& provinces)
{
    constexpr glm::dvec2 room(1050, 556), middle(50, 44);
    glm::dvec2 low(1e9), high(-1e9);
    const auto include = [&](glm::dvec2 point) {
        point = Even(SeeFromAbove(point));
        low = glm::min(low, point), high = glm::max(high, point);
    };
    // Lands of an island group are left out, because Move scales and shifts them on their own
    // later. Without provinces the territories' places stand in for the land.
    for (size_t i = 0; i < _coast.size(); i++)
        if (provinces.GetGroup(int(i)) >= 0 && _islands[i] < 0) std::ranges::for_each(_coast[i].rings[0], include);
    if (provinces.IsEmpty())
        for (const BoardSource::Territory& territory : _board.territories) std::ranges::for_each(territory.at, include);
    _middle = (low + high) / 2.0;
    // The tighter direction decides: land 2 wide and 1 high gets min(525, 556) = 525, times the
    // board's own scale.
    _scale = _board.globe->scale * std::min(room.x / (high.x - low.x), room.y / (high.y - low.y));
    _move = middle + _board.globe->move;
}

int Projection::GetIslands(const Land& land) const
{
    // The middle of the outer ring's bounding box decides, measured in the source's units before
    // any projection.
    glm::dvec2 low = land.rings[0][0], high = low;
    for (glm::dvec2 point : land.rings[0]) low = glm::min(low, point), high = glm::max(high, point);
    // The last one counts, so that a board can change its base's.
    int i = int(_board.islands.size()) - 1;
    while (i >= 0 && glm::distance((low + high) / 2.0, _board.islands[i].at) >= _board.islands[i].radius) i--;
    return i;
}

glm::dvec2 Projection::Flatten(glm::dvec2 point) const
{
    // A globe takes precedence over the curves. Longitudes alone are tested, so latitudes must be
    // given along with them.
    if (_board.globe) return (Even(SeeFromAbove(point)) - _middle) * _scale + _move;
    if (_board.longitudes.empty()) return point;
    return {Interpolate(_board.longitudes, point.x), Interpolate(_board.latitudes, point.y)};
}

glm::dvec2 Projection::Stretch(glm::dvec2 point) const
{
    // Small steps, so that land never folds over.
    constexpr int steps = 12;
    // Near its middle a swell enlarges by about its factor: for 2, each step multiplies the
    // distance by 1 + ln 2 / 12, which makes 1.96 after twelve. The factor must be above 0, and 1
    // changes nothing.
    for (int step = 0; step < steps; step++) {
        glm::dvec2 flow{0};
        for (const BoardSource::Swell& swell : _board.swells) {
            const glm::dvec2 from = point - Flatten(swell.at);
            flow += from * std::log(swell.by) * std::exp(-glm::dot(from, from) / (swell.radius * swell.radius));
        }
        point += flow / double(steps);
    }
    return point;
}

glm::dvec2 Projection::Move(glm::dvec2 point, int islands) const
{
    glm::dvec2 place = Stretch(Flatten(point));
    if (islands >= 0) {
        // The group's center takes the same path as the point, so the group scales around where it
        // really ends up and is then shifted as a whole.
        const BoardSource::Islands& group = _board.islands[islands];
        const glm::dvec2 center = Stretch(Flatten(group.at));
        place = center + (place - center) * group.by + group.move;
    }
    return _view.ToBoard(place);
}

// Drawn coasts have few points; capes and coves come by themselves.
glm::dvec2 Projection::Roughen(glm::dvec2 point) const
{
    if (_board.globe || !_board.longitudes.empty()) return point;
    // The shift depends on the place alone, so lands that share border points stay joined. The
    // seeds are far enough apart that no layer of noise serves twice.
    const auto shift = [&](double size, int layers, unsigned seed) {
        return glm::dvec2(GetRoughness(point / size, layers, seed), GetRoughness(point / size, layers, seed + 10));
    };
    return point + _board.wild * (16.0 * shift(60, 2, 111) + 7.0 * shift(17, 3, 131));
}

std::vector<Land> Projection::Coast() const
{
    std::vector<Land> lands;
    for (size_t i = 0; i < _coast.size(); i++) {
        Land& land = lands.emplace_back();
        land.name = _coast[i].name;
        for (const auto& ring : _coast[i].rings) {
            auto& points = land.rings.emplace_back();
            for (size_t k = 0; k < ring.size(); k++) {
                // Long straight coasts bend with the board.
                const glm::dvec2 from = ring[k], to = ring[(k + 1) % ring.size()];
                // Parts are at most one source unit long: an edge of 2.5 gives 3. The end point is
                // left to the next edge, and the modulo closes the ring.
                const int parts = std::max(1, int(std::ceil(glm::distance(from, to))));
                for (int part = 0; part < parts; part++)
                    points.push_back(Roughen(Move(glm::mix(from, to, double(part) / parts), _islands[i])));
            }
        }
    }
    return lands;
}

glm::dvec2 Projection::Place(glm::dvec2 point) const
{
    // Tested against the coast as the source has it, before any projection. The first island land
    // around the point wins, and a hole counts as inside, since only the outer ring is looked at.
    for (size_t i = 0; i < _coast.size(); i++)
        if (_islands[i] >= 0 && IsInside(_coast[i].rings[0], point)) return Move(point, _islands[i]);
    return Move(point, -1);
}
