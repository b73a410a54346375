#include "Ground.h"
#include "Noise.h"
#include "SourceError.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <queue>

constexpr glm::dvec2 boardLow{-760, -420}, boardHigh{760, 400};
constexpr double cellSize = 0.5;
constexpr double ridgeWidth = 2.5;
constexpr double leastIsland = 40; // board units squared

Ground::Ground(const BoardSource& board, const Projection& projection, const std::vector<LandRings>& coast)
    : _board(board), _projection(projection)
{
    _frame.corner = boardLow;
    _frame.cell = cellSize;
    _frame.width = int((boardHigh.x - boardLow.x) / cellSize);
    _frame.height = int((boardHigh.y - boardLow.y) / cellSize);
    _land.assign(_frame.Count(), 0);
    DrawLand(coast);
    for (const BoardSource::Stroke& stroke : board.land) DrawLine(stroke.line, stroke.width, _land, 1);
    for (const BoardSource::Stroke& stroke : board.water) DrawLine(stroke.line, stroke.width, _land, 0);
    RoundCoasts();
    _ridges.assign(_frame.Count(), 0);
    for (const auto& border : board.borders) DrawLine(border, ridgeWidth, _ridges, 1);
    Grow();
    ClaimIslands();
}

void Ground::DrawLand(const std::vector<LandRings>& coast)
{
    constexpr int lines = 4; // scan lines in a cell
    std::vector<double> crossings;
    for (const LandRings& land : coast) {
        double low = boardHigh.y, high = boardLow.y;
        for (glm::dvec2 point : land[0]) low = std::min(low, point.y), high = std::max(high, point.y);
        const int first = std::max(0, int((low - _frame.corner.y) / cellSize));
        const int last = std::min(_frame.height - 1, int((high - _frame.corner.y) / cellSize));
        for (int line = first * lines; line < (last + 1) * lines; line++) {
            const double y = _frame.corner.y + (line + 0.5) * cellSize / lines;
            crossings.clear();
            for (const auto& ring : land) {
                for (size_t i = 0, j = ring.size() - 1; i < ring.size(); j = i++)
                    if ((ring[i].y > y) != (ring[j].y > y))
                        crossings.push_back(ring[j].x +
                                            (y - ring[j].y) * (ring[i].x - ring[j].x) / (ring[i].y - ring[j].y));
            }
            std::ranges::sort(crossings);
            for (size_t i = 0; i + 1 < crossings.size(); i += 2) {
                const double from = std::max(0.0, (crossings[i] - _frame.corner.x) / cellSize);
                const double to = std::min(double(_frame.width), (crossings[i + 1] - _frame.corner.x) / cellSize);
                for (int x = int(from); x < to; x++) {
                    float& cell = _land[_frame.At(x, line / lines)];
                    cell = std::min(1.f, cell + float((std::min(to, x + 1.0) - std::max(from, double(x))) / lines));
                }
            }
        }
    }
}

void Ground::DrawLine(const std::vector<glm::dvec2>& line, double width, Cells<float>& cells, float value)
{
    constexpr double bend = 5; // how far a straight line is bent to look natural
    for (size_t i = 0; i + 1 < line.size(); i++) {
        const glm::dvec2 a = _projection.Place(line[i]), b = _projection.Place(line[i + 1]), along = b - a;
        const double reach = width / 2 + 2 * bend;
        const glm::ivec2 low = glm::max(glm::dvec2(0), (glm::min(a, b) - reach - _frame.corner) / cellSize);
        const glm::ivec2 high = glm::min(glm::dvec2(_frame.width, _frame.height),
                                         (glm::max(a, b) + reach - _frame.corner) / cellSize);
        for (int y = low.y; y < high.y; y++) {
            for (int x = low.x; x < high.x; x++) {
                glm::dvec2 point = _frame.Center(_frame.At(x, y));
                point += bend * glm::dvec2(Noise::Layers(point / 22.0, 3, 21), Noise::Layers(point / 22.0, 3, 31));
                const double t = std::clamp(glm::dot(point - a, along) / std::max(1e-9, glm::dot(along, along)), 0.0, 1.0);
                if (glm::distance(point, a + along * t) < width / 2) cells[_frame.At(x, y)] = value;
            }
        }
    }
}

// Blurs along one axis with a box; three rounds come close to a bell curve.
static void Blur(Cells<float>& cells, const GridFrame& frame, int radius)
{
    std::vector<float> line;
    const auto blurLine = [&](int start, int step, int count) {
        line.resize(count);
        float sum = 0;
        for (int i = -radius; i < count + radius; i++) {
            if (i + radius < count) sum += cells[start + std::min(i + radius, count - 1) * step];
            if (i - radius - 1 >= 0) sum -= cells[start + (i - radius - 1) * step];
            if (i >= 0 && i < count) line[i] = sum / float(2 * radius + 1);
        }
        for (int i = 0; i < count; i++) cells[start + i * step] = line[i];
    };
    for (int round = 0; round < 3; round++) {
        for (int y = 0; y < frame.height; y++) blurLine(frame.At(0, y), 1, frame.width);
        for (int x = 0; x < frame.width; x++) blurLine(x, frame.width, frame.height);
    }
}

void Ground::RoundCoasts()
{
    Blur(_land, _frame, 2);
    _owners.resize(_frame.Count());
    for (int i = 0; i < _frame.Count(); i++) _owners[i] = _land[i] > 0.45f ? unused : water;
}

double Ground::Roughness(int cell) const
{
    const glm::dvec2 point = _frame.Center(cell);
    return (1 + 0.55 * Noise::Layers(point / 34.0, 3, 11)) * (_ridges[cell] > 0 ? 400 : 1);
}

// Marches the fronts of all territories outward at once; each cell belongs to the front that reaches it first.
void Ground::Grow()
{
    struct Step {
        float time;
        int cell, owner;
        bool operator<(const Step& other) const
        {
            return std::tie(time, cell, owner) > std::tie(other.time, other.cell, other.owner);
        }
    };
    std::priority_queue<Step> steps;
    Cells<float> times(_frame.Count(), INFINITY);
    for (const BoardSource::Territory& territory : _board.territories) {
        for (glm::dvec2 at : territory.at) {
            const int cell = _frame.At(_projection.Place(at));
            if (cell < 0 || _owners[cell] == water)
                throw SourceError(_board.file, territory.line, fmt::format("{} begins in the water at {}, {}", territory.name, at.x, at.y));
            times[cell] = 0;
            steps.push({0, cell, territory.id});
        }
    }
    const std::array<int, 4> sides{1, -1, _frame.width, -_frame.width};
    while (!steps.empty()) {
        const Step step = steps.top();
        steps.pop();
        if (_owners[step.cell] != unused) continue;
        _owners[step.cell] = step.owner;
        for (int side : sides) {
            const int cell = step.cell + side;
            if (cell < 0 || cell >= _frame.Count() || _owners[cell] != unused) continue;
            // The arrival time whose slope fits the ground, from the earlier neighbour along each axis.
            const auto earliest = [&](int offset) {
                float time = INFINITY;
                for (int other : {cell - offset, cell + offset})
                    if (other >= 0 && other < _frame.Count() && _owners[other] == step.owner)
                        time = std::min(time, times[other]);
                return double(time);
            };
            const double cost = Roughness(cell) / _board.territories[step.owner].weight;
            const double a = earliest(1), b = earliest(_frame.width);
            const double time = std::abs(a - b) < cost
                                    ? (a + b + std::sqrt(2 * cost * cost - (a - b) * (a - b))) / 2
                                    : std::min(a, b) + cost;
            if (time >= times[cell]) continue;
            times[cell] = float(time);
            steps.push({float(time), cell, step.owner});
        }
    }
}

// Islands on which nobody begins go to the nearest shore; specks vanish.
void Ground::ClaimIslands()
{
    std::vector<char> isSeen(_frame.Count());
    std::vector<int> island, fringe;
    const std::array<int, 4> sides{1, -1, _frame.width, -_frame.width};
    const Cells<int> before = _owners;
    for (int start = 0; start < _frame.Count(); start++) {
        if (before[start] != unused || isSeen[start]) continue;
        island.assign(1, start);
        isSeen[start] = true;
        for (size_t i = 0; i < island.size(); i++) {
            for (int side : sides) {
                const int cell = island[i] + side;
                if (cell < 0 || cell >= _frame.Count() || isSeen[cell] || before[cell] != unused) continue;
                isSeen[cell] = true;
                island.push_back(cell);
            }
        }
        int owner = water;
        if (double(island.size()) * cellSize * cellSize >= leastIsland) {
            std::vector<char> isReached(_frame.Count());
            fringe = island;
            for (int cell : island) isReached[cell] = true;
            for (size_t i = 0; i < fringe.size() && owner == water; i++) {
                for (int side : sides) {
                    const int cell = fringe[i] + side;
                    if (cell < 0 || cell >= _frame.Count() || isReached[cell]) continue;
                    isReached[cell] = true;
                    fringe.push_back(cell);
                    if (before[cell] >= 0) {
                        owner = before[cell];
                        break;
                    }
                }
            }
        }
        for (int cell : island) _owners[cell] = owner;
    }
}
