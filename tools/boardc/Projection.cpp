#include "Projection.h"
#include "HomeView.h"
#include "Roughness.h"
#include <algorithm>
#include <cmath>

// A smooth rising curve through the pairs, straight on beyond both ends.
static double Interpolate(const std::vector<glm::dvec2>& pairs, double x)
{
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
        return 2 * slope(k - 1) * slope(k) / (slope(k - 1) + slope(k));
    };
    const double width = pairs[i + 1].x - pairs[i].x, t = (x - pairs[i].x) / width;
    const double a = tangent(i) * width, b = tangent(i + 1) * width, rise = pairs[i + 1].y - pairs[i].y;
    return pairs[i].y + t * (a + t * (3 * rise - 2 * a - b + t * (a + b - 2 * rise)));
}

Projection::Projection(const BoardSource& board, const std::vector<LandRings>& coast) : _board(board), _coast(coast)
{
    for (const LandRings& land : coast) _islands.push_back(GetIslands(land));
}

int Projection::GetIslands(const LandRings& land) const
{
    glm::dvec2 low = land[0][0], high = low;
    for (glm::dvec2 point : land[0]) low = glm::min(low, point), high = glm::max(high, point);
    // The last one counts, so that a board can change its base's.
    int i = int(_board.islands.size()) - 1;
    while (i >= 0 && glm::distance((low + high) / 2.0, _board.islands[i].at) >= _board.islands[i].radius) i--;
    return i;
}

glm::dvec2 Projection::Flatten(glm::dvec2 point) const
{
    if (_board.longitudes.empty()) return point;
    return {Interpolate(_board.longitudes, point.x), Interpolate(_board.latitudes, point.y)};
}

glm::dvec2 Projection::Stretch(glm::dvec2 point) const
{
    // Small steps, so that land never folds over.
    constexpr int steps = 12;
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
        const BoardSource::Islands& group = _board.islands[islands];
        const glm::dvec2 center = Stretch(Flatten(group.at));
        place = center + (place - center) * group.by + group.move;
    }
    return HomeView::ToBoard(place);
}

// Drawn coasts have few points; capes and coves come by themselves.
glm::dvec2 Projection::Roughen(glm::dvec2 point) const
{
    if (!_board.longitudes.empty()) return point;
    const auto shift = [&](double size, int layers, unsigned seed) {
        return glm::dvec2(GetRoughness(point / size, layers, seed), GetRoughness(point / size, layers, seed + 10));
    };
    return point + _board.wild * (16.0 * shift(60, 2, 111) + 7.0 * shift(17, 3, 131));
}

std::vector<LandRings> Projection::Coast() const
{
    std::vector<LandRings> lands;
    for (size_t i = 0; i < _coast.size(); i++) {
        LandRings& land = lands.emplace_back();
        for (const auto& ring : _coast[i]) {
            auto& points = land.emplace_back();
            for (size_t k = 0; k < ring.size(); k++) {
                // Long straight coasts bend with the board.
                const glm::dvec2 from = ring[k], to = ring[(k + 1) % ring.size()];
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
    for (size_t i = 0; i < _coast.size(); i++)
        if (_islands[i] >= 0 && IsInside(_coast[i][0], point)) return Move(point, _islands[i]);
    return Move(point, -1);
}
