#include "Ground.h"
#include "Raster.h"
#include "Roughness.h"
#include "SourceError.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <queue>
#include <unordered_set>

constexpr glm::dvec2 boardLow{-760, -420}, boardHigh{760, 400};
constexpr double cellSize = 0.5;
constexpr double ridgeWidth = 2.5;
constexpr double leastIsland = 80, leastLake = 30; // board units squared

Ground::Ground(const BoardSource& board, const Projection& projection, const std::vector<LandRings>& coast)
    : _board(board), _projection(projection)
{
    _frame.corner = boardLow;
    _frame.cell = cellSize;
    _frame.width = int((boardHigh.x - boardLow.x) / cellSize);
    _frame.height = int((boardHigh.y - boardLow.y) / cellSize);
    _land.assign(_frame.Count(), 0);
    for (const LandRings& land : coast) FillRings(_frame, land, _land);
    for (float& cell : _land) cell = std::min(cell, 1.f);
    for (const BoardSource::Stroke& stroke : board.land) DrawLine(stroke.line, stroke.width, board.wild, _land, 1);
    for (const BoardSource::Stroke& stroke : board.water) DrawLine(stroke.line, stroke.width, board.wild, _land, 0);
    for (const auto* strokes : {&board.docks, &board.slipways, &board.stoneBridges})
        for (const BoardSource::Stroke& stroke : *strokes) DrawLine(stroke.line, stroke.width, 0, _land, 1);
    RoundCoasts();
    _ridges.assign(_frame.Count(), 0);
    for (const auto& border : board.borders) DrawLine(border, ridgeWidth, board.wild, _ridges, 1);
    for (const BoardSource::Stroke& bridge : board.stoneBridges) {
        const glm::dvec2 from = bridge.line.front(), to = bridge.line.back(), middle = (from + to) / 2.0;
        const glm::dvec2 across = glm::normalize(glm::dvec2(from.y - to.y, to.x - from.x)) * bridge.width;
        DrawLine({middle - across, middle + across}, ridgeWidth, 0, _ridges, 1);
    }
    _walls.assign(_frame.Count(), 0);
    for (const BoardSource::Stroke& wall : board.walls) DrawLine(wall.line, wall.width, 0, _walls, 1);
    for (const auto& wall : board.wallLines) DrawLine(wall, ridgeWidth, 0, _ridges, 1);
    Grow();
    ClaimIslands();
    SetBoats();
}

void Ground::DrawLine(const std::vector<glm::dvec2>& line, double width, double wild, Cells<float>& cells, float value)
{
    const double bend = 7 * wild; // how far a straight line is bent to look natural
    for (size_t i = 0; i + 1 < line.size(); i++) {
        const glm::dvec2 a = _projection.Place(line[i]), b = _projection.Place(line[i + 1]);
        const double reach = width / 2 + 2 * bend;
        _frame.EachIn(glm::min(a, b) - reach, glm::max(a, b) + reach, [&](int cell) {
            glm::dvec2 point = _frame.Center(cell);
            if (GetDistance(point, a, b) > reach) return;
            point += bend * glm::dvec2(GetRoughness(point / 22.0, 3, 21), GetRoughness(point / 22.0, 3, 31));
            if (GetDistance(point, a, b) < width / 2) cells[cell] = value;
        });
    }
}

void Ground::RoundCoasts()
{
    Blur(_frame, _land, 2);
    _owners.assign(_frame.Count(), water);
    // Land ends before the board does, so that every border closes.
    for (int y = 2; y < _frame.height - 2; y++)
        for (int x = 2; x < _frame.width - 2; x++)
            if (_land[_frame.At(x, y)] > 0.45f) _owners[_frame.At(x, y)] = unclaimed;
    for (const std::vector<int>& pond : GetPatches(water))
        if (double(pond.size()) * cellSize * cellSize < leastLake)
            for (int cell : pond) _owners[cell] = unclaimed;
}

double Ground::GetCost(int cell) const
{
    const glm::dvec2 point = _frame.Center(cell);
    return (1 + 0.9 * _board.wild * GetRoughness(point / 30.0, 4, 11)) * (_ridges[cell] > 0 ? 400 : 1);
}

int Ground::FindLand(glm::dvec2 point) const
{
    constexpr double reach = 8; // board units; coasts move a little when they are rounded
    for (double radius = 0; radius < reach; radius += cellSize) {
        for (double turn = 0; turn < 2 * M_PI; turn += 0.2) {
            const int cell = _frame.At(point + radius * glm::dvec2(std::cos(turn), std::sin(turn)));
            if (cell >= 0 && _owners[cell] != water) return cell;
        }
    }
    return -1;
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
    const auto begin = [&](const std::vector<glm::dvec2>& places, int owner, const std::string& where) {
        for (glm::dvec2 at : places) {
            const int cell = FindLand(_projection.Place(at));
            if (cell < 0) throw SourceError(where, fmt::format("{}, {} lies in the water", at.x, at.y));
            times[cell] = 0;
            steps.push({0, cell, owner});
        }
    };
    for (const BoardSource::Territory& territory : _board.territories)
        begin(territory.at, territory.id, territory.where);
    for (int i = 0; i < int(_board.inactives.size()); i++)
        begin(_board.inactives[i].at, firstInactive - i, _board.inactives[i].where);
    Cells<float> costs(_frame.Count());
    EachRow(_frame, [&](int y) {
        for (int cell = _frame.At(0, y); cell < _frame.At(0, y + 1); cell++)
            if (_owners[cell] == unclaimed) costs[cell] = float(GetCost(cell));
    });
    while (!steps.empty()) {
        const Step step = steps.top();
        steps.pop();
        if (_owners[step.cell] != unclaimed) continue;
        _owners[step.cell] = step.owner;
        for (int cell : GetNeighbours(step.cell)) {
            if (_owners[cell] != unclaimed) continue;
            // The arrival time whose slope fits the ground, from the earlier neighbour along each axis.
            const auto earliest = [&](int offset) {
                float time = INFINITY;
                for (int other : {cell - offset, cell + offset})
                    if (other >= 0 && other < _frame.Count() && _owners[other] == step.owner)
                        time = std::min(time, times[other]);
                return double(time);
            };
            const double cost = costs[cell] / (step.owner < 0 ? 1 : _board.territories[step.owner].weight);
            const double a = earliest(1), b = earliest(_frame.width);
            const double time = std::abs(a - b) < cost ? (a + b + std::sqrt(2 * cost * cost - (a - b) * (a - b))) / 2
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
    const Cells<int> before = _owners;
    std::vector<int> fringe;
    for (const std::vector<int>& island : GetPatches(unclaimed)) {
        int owner = water;
        if (double(island.size()) * cellSize * cellSize >= leastIsland) {
            std::unordered_set<int> reached(island.begin(), island.end());
            fringe = island;
            for (size_t i = 0; i < fringe.size() && owner == water; i++) {
                for (int cell : GetNeighbours(fringe[i])) {
                    if (!reached.insert(cell).second) continue;
                    fringe.push_back(cell);
                    if (before[cell] != water && before[cell] != unclaimed && owner == water) owner = before[cell];
                }
            }
        }
        for (int cell : island) _owners[cell] = owner;
    }
}

void Ground::SetBoats()
{
    Cells<float> boats(_frame.Count());
    for (const BoardSource::Stroke& boat : _board.boats)
        FillRings(_frame,
                  {GetBoat(_projection.Place(boat.line.front()), _projection.Place(boat.line.back()), boat.width)},
                  boats);
    for (int cell = 0; cell < _frame.Count(); cell++)
        if (boats[cell] > 0.5f && _owners[cell] == water) _owners[cell] = Fleet();
}

std::array<int, 4> Ground::GetNeighbours(int cell) const
{
    const int last = _frame.Count() - 1;
    return {std::min(cell + 1, last), std::max(cell - 1, 0), cell + _frame.width > last ? cell : cell + _frame.width,
            cell < _frame.width ? cell : cell - _frame.width};
}

std::vector<std::vector<int>> Ground::GetPatches(int owner) const
{
    std::vector<std::vector<int>> patches;
    std::vector<char> isSeen(_frame.Count());
    for (int start = 0; start < _frame.Count(); start++) {
        if (_owners[start] != owner || isSeen[start]) continue;
        std::vector<int>& patch = patches.emplace_back(1, start);
        isSeen[start] = true;
        for (size_t i = 0; i < patch.size(); i++) {
            for (int cell : GetNeighbours(patch[i])) {
                if (_owners[cell] != owner || isSeen[cell]) continue;
                isSeen[cell] = true;
                patch.push_back(cell);
            }
        }
    }
    return patches;
}
