/*
 * Decides for each cell of the board who owns it: water, a territory, inactive land or the boats.
 * The constructor first draws the share of land in each cell, and RoundCoasts turns that into
 * water and unclaimed land. Territories then spread over the unclaimed cells, limited by their
 * provinces and slowed by ridges, and later steps hand out islands and scraps. The steps share the
 * cells of land, groups, ridges and owners and depend on their order, since each takes up what the
 * one before it left there.
 */
#include "Ground.h"
#include "Raster.h"
#include "Roughness.h"
#include "SourceError.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <map>
#include <queue>
#include <unordered_set>

constexpr double cellSize = 0.5;
constexpr double ridgeWidth = 2.5;
// With cells of half a unit, four cells make a square unit, so these are 320, 120 and 2800 cells.
constexpr double leastIsland = 80, leastLake = 30, leastExclave = 700; // board units squared

Ground::Ground(const BoardSource& board, const Projection& projection, const std::vector<Land>& coast,
               const std::vector<Land>& lakes, const Provinces& provinces)
    : _board(board), _projection(projection), _provinces(provinces), _builtWalls(board, projection)
{
    const glm::dvec2 low = projection.View().low, high = projection.View().high;
    _frame.corner = low;
    _frame.cell = cellSize;
    _frame.width = int((high.x - low.x) / cellSize);
    _frame.height = int((high.y - low.y) / cellSize);
    FillLand(coast);
    CutLakes(lakes);
    for (const BoardSource::Stroke& stroke : board.land)
        DrawLine(Place(stroke.line), stroke.width, board.wild, _land, 1);
    // Water comes after the added land and cuts into it. What people built comes last, so that it
    // stays land above the water, and has no bends.
    for (const BoardSource::Stroke& stroke : board.water)
        DrawLine(Place(stroke.line), stroke.width, board.wild, _land, 0);
    for (const auto* strokes : {&board.docks, &board.slipways, &board.stoneBridges})
        for (const BoardSource::Stroke& stroke : *strokes) DrawLine(Place(stroke.line), stroke.width, 0, _land, 1);
    RoundCoasts();
    _ridges.assign(_frame.Count(), 0);
    for (const auto& border : board.borders) DrawLine(Place(border), ridgeWidth, board.wild, _ridges, 1);
    for (const BoardSource::Stroke& bridge : board.stoneBridges) {
        const glm::dvec2 from = bridge.line.front(), to = bridge.line.back(), middle = (from + to) / 2.0;
        // At right angles to the bridge and a full width to each side, so that the ridge surely
        // reaches past both edges. For a bridge from (0, 0) to (10, 0) with a width of 4 it runs
        // from (5, -4) to (5, 4).
        const glm::dvec2 across = glm::normalize(glm::dvec2(from.y - to.y, to.x - from.x)) * bridge.width;
        DrawLine(Place({middle - across, middle + across}), ridgeWidth, 0, _ridges, 1);
    }
    _walls.assign(_frame.Count(), 0);
    // The walls' lines are already in board units, so they aren't placed again.
    for (const BoardSource::Stroke& wall : _builtWalls.pieces) DrawLine(wall.line, wall.width, 0, _walls, 1);
    for (const auto& wall : _builtWalls.lines) DrawLine(wall, ridgeWidth, 0, _ridges, 1);
    SpreadGroups();
    FindStarts();
    Grow();
    ClaimIslands();
    if (!provinces.IsEmpty()) {
        RoughenBorders();
        DropExclaves();
    }
    // Boats come last, otherwise DropExclaves could take them for specks in the sea.
    SetBoats();
}

// The coast has to be in board units already, while lakes are placed by CutLakes. All lands use
// the same buffer of shares, which is emptied within each land's own box after use.
void Ground::FillLand(const std::vector<Land>& coast)
{
    _land.assign(_frame.Count(), 0);
    _groups.assign(_frame.Count(), Provinces::added);
    Cells<float> share(_frame.Count());
    for (size_t i = 0; i < coast.size(); i++) {
        glm::dvec2 low(1e9), high(-1e9);
        for (glm::dvec2 point : coast[i].rings[0]) low = glm::min(low, point), high = glm::max(high, point);
        if (glm::any(glm::lessThan(high, _frame.corner))) continue;
        FillRings(_frame, coast[i].rings, share);
        _frame.EachIn(low - 1.0, high + 1.0, [&](int cell) {
            // Provinces that meet in a cell add up: 0.4 and 0.6 make whole land, so no seam of
            // water opens between them.
            _land[cell] = std::min(1.f, _land[cell] + share[cell]);
            if (share[cell] >= 0.5f) _groups[cell] = _provinces.GetGroup(int(i));
            share[cell] = 0;
        });
    }
}

void Ground::CutLakes(const std::vector<Land>& lakes)
{
    Cells<float> share(_frame.Count());
    for (const Land& lake : lakes) {
        std::vector<Ring> rings;
        for (const Ring& ring : lake.rings) rings.push_back(Place(ring));
        FillRings(_frame, rings, share);
    }
    for (int cell = 0; cell < _frame.Count(); cell++) _land[cell] = std::max(0.f, _land[cell] - share[cell]);
}

// Coasts were rounded since provinces were filled, and land was added: that belongs to the nearest.
void Ground::SpreadGroups()
{
    constexpr int farthest = 20; // cells
    if (_provinces.IsEmpty()) return;
    std::vector<int> fringe, next;
    // Runs before Grow, while land is still unclaimed. A cell that got its group is no longer
    // added land and isn't taken twice, so the front moves one cell a step, at most 20 cells or 10
    // board units.
    for (int cell = 0; cell < _frame.Count(); cell++)
        if (_owners[cell] == unclaimed && _groups[cell] != Provinces::added) fringe.push_back(cell);
    for (int step = 0; step < farthest && !fringe.empty(); step++, std::swap(fringe, next)) {
        next.clear();
        for (int from : fringe) {
            for (int cell : GetNeighbours(from)) {
                if (_owners[cell] != unclaimed || _groups[cell] != Provinces::added) continue;
                _groups[cell] = _groups[from];
                next.push_back(cell);
            }
        }
    }
}

// Those who share provinces begin in the middle of what is nearest to them on their island, so that they share evenly.
void Ground::FindStarts()
{
    // Looking at every fourth cell in both directions leaves a sixteenth of the land to go through
    // in each round.
    constexpr int stride = 4, rounds = 4;
    for (const BoardSource::Territory& territory : _board.territories) {
        // The starts are stored in the order of the territories and looked up by id later, so both
        // orders have to agree.
        auto& starts = _starts.emplace_back();
        for (glm::dvec2 at : territory.at) starts.push_back(_projection.Place(at));
    }
    if (_provinces.IsEmpty()) return;
    Cells<int> islands(_frame.Count());
    int count = 0;
    // Nobody has begun to grow yet, so a patch that isn't water is a whole island. Numbers start
    // at 1, and 0 is left for water.
    for (const std::vector<int>& island : GetPatches([](int owner) { return owner != water; })) {
        count++;
        for (int cell : island) islands[cell] = count;
    }
    for (int group = 0; group < int(_provinces.Groups().size()); group++) {
        const std::vector<int>& sharers = _provinces.Groups()[group];
        if (sharers.size() < 2) continue;
        std::vector<int> land;
        for (int y = 0; y < _frame.height; y += stride)
            for (int x = 0; x < _frame.width; x += stride)
                if (const int cell = _frame.At(x, y); _groups[cell] == group && _owners[cell] != water)
                    land.push_back(cell);
        std::vector<int> homes; // by sharer, its island
        for (int sharer : sharers) {
            const int start = FindLand(_starts[sharer][0]);
            // Without land near its start a sharer gets 0, which fits no island, so it gathers
            // nothing and stays where it is.
            homes.push_back(start < 0 ? 0 : islands[start]);
        }
        for (int round = 0; round < rounds; round++) {
            std::vector<glm::dvec3> sums(sharers.size(), glm::dvec3(0)); // of the places, and their number
            for (int cell : land) {
                const glm::dvec2 point = _frame.Center(cell);
                const auto nearest = std::ranges::min_element(
                    sharers, {}, [&](int sharer) { return glm::distance(point, _starts[sharer][0]); });
                // Cells on other islands are left out, or they would pull the middle off the
                // sharer's own island into the sea between them.
                if (homes[nearest - sharers.begin()] == islands[cell])
                    sums[nearest - sharers.begin()] += glm::dvec3(point, 1);
            }
            for (size_t i = 0; i < sharers.size(); i++) {
                // A sharer without cells keeps its start. This also covers a group without land,
                // for which there would be no nearest cell to look up below.
                if (sums[i].z == 0) continue;
                const glm::dvec2 middle = glm::dvec2(sums[i]) / sums[i].z;
                // The middle of a bay or a ring of land may be water, so the start moves to the
                // nearest of the sampled land cells.
                _starts[sharers[i]][0] = _frame.Center(*std::ranges::min_element(
                    land, {}, [&](int cell) { return glm::distance(_frame.Center(cell), middle); }));
            }
        }
    }
}

// Borders within shared provinces get as many bends as the real ones around them.
void Ground::RoughenBorders()
{
    const double bend = 15 * _board.wild;
    // Owners are read from this copy, so that cells already changed don't shift the ones after
    // them.
    const Cells<int> before = _owners;
    EachRow(_frame, [&](int y) {
        for (int cell = _frame.At(0, y); cell < _frame.At(0, y + 1); cell++) {
            if (_groups[cell] < 0 || _provinces.Groups()[_groups[cell]].size() < 2 || before[cell] < 0) continue;
            const glm::dvec2 point = _frame.Center(cell);
            const glm::dvec2 shift(GetRoughness(point / 22.0, 4, 251), GetRoughness(point / 22.0, 4, 261));
            const int from = _frame.At(point + bend * shift);
            // The cell takes the owner of a place up to a bend away, but only from the same group.
            // Thus borders move within the shared land, while its coast and its outer border stay
            // as they are.
            if (from >= 0 && before[from] >= 0 && _groups[from] == _groups[cell]) _owners[cell] = before[from];
        }
    });
}

// Scraps of a territory within another one or before its coast belong to that one; specks in the sea vanish.
void Ground::DropExclaves()
{
    const std::vector<std::vector<int>> patches = GetPatches([](int owner) { return owner != water; });
    std::map<int, size_t> largest;
    // Each owner's largest patch is always kept, however small it is, so nobody loses all land
    // here.
    for (const std::vector<int>& patch : patches)
        largest[_owners[patch[0]]] = std::max(largest[_owners[patch[0]]], patch.size());
    for (const std::vector<int>& patch : patches) {
        const int owner = _owners[patch[0]];
        const double size = double(patch.size()) * cellSize * cellSize;
        if (patch.size() == largest[owner] || size >= leastExclave) continue;
        std::map<int, int> around;
        for (int cell : patch)
            for (int neighbour : GetNeighbours(cell))
                if (_owners[neighbour] != owner && _owners[neighbour] != water) around[_owners[neighbour]]++;
        // The winner is the owner that touches the scrap along the most cell edges. With no land
        // around it, a scrap of at least 80 square units stays an island and a smaller one becomes
        // water.
        const auto next = std::ranges::max_element(around, {}, [](const auto& entry) { return entry.second; });
        if (next == around.end() && size >= leastIsland) continue;
        // The patches were found before any change, but the owners around them are read anew, so a
        // scrap may go to one that has just received its neighbour.
        for (int cell : patch) _owners[cell] = next == around.end() ? water : next->first;
    }
}

std::vector<glm::dvec2> Ground::Place(std::vector<glm::dvec2> line) const
{
    for (glm::dvec2& point : line) point = _projection.Place(point);
    return line;
}

void Ground::DrawLine(const std::vector<glm::dvec2>& line, double width, double wild, Cells<float>& cells, float value)
{
    const double bend = 7 * wild; // how far a straight line is bent to look natural
    for (size_t i = 0; i + 1 < line.size(); i++) {
        const glm::dvec2 a = line[i], b = line[i + 1];
        // The distance is tested before the costly noise. A width of 5 with full wildness gives
        // 2.5 + 14 = 16.5 units; without wildness it is just half the width.
        const double reach = width / 2 + 2 * bend;
        _frame.EachIn(glm::min(a, b) - reach, glm::max(a, b) + reach, [&](int cell) {
            glm::dvec2 point = _frame.Center(cell);
            if (GetDistance(point, a, b) > reach) return;
            // The shift depends on the place alone, so two pieces of a line bend alike where they
            // meet and don't come apart.
            point += bend * glm::dvec2(GetRoughness(point / 22.0, 3, 21), GetRoughness(point / 22.0, 3, 31));
            if (GetDistance(point, a, b) < width / 2) cells[cell] = value;
        });
    }
}

void Ground::RoundCoasts()
{
    Blur(_frame, _land, 2);
    // From here on the owners tell land from water; what is drawn into the shares later has no
    // effect on them.
    _owners.assign(_frame.Count(), water);
    // Land ends before the board does, so that every border closes.
    for (int y = 2; y < _frame.height - 2; y++)
        for (int x = 2; x < _frame.width - 2; x++)
            if (_land[_frame.At(x, y)] > 0.45f) _owners[_frame.At(x, y)] = unclaimed;
    for (const std::vector<int>& pond : GetPatches([](int owner) { return owner == water; }))
        if (double(pond.size()) * cellSize * cellSize < leastLake)
            for (int cell : pond) _owners[cell] = unclaimed;
}

// A ridge is slow but not closed: 2.5 units of it cost about as much as 1000 units of plain
// ground. A front goes around it where it can, and land that has no other way in is still reached.
double Ground::GetCost(int cell) const
{
    const glm::dvec2 point = _frame.Center(cell);
    return (1 + 0.9 * _board.wild * GetRoughness(point / 30.0, 4, 11)) * (_ridges[cell] > 0 ? 400 : 1);
}

int Ground::FindLand(glm::dvec2 point) const
{
    constexpr double reach = 8; // board units; coasts move a little when they are rounded
    // Searches circles of growing radius, in 32 directions each, so the first hit is about the
    // nearest land. Returns -1 if there is only water within reach, which callers have to check.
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
        // The comparison is reversed because the queue yields its greatest element, and the
        // earliest step has to come first. Ties go to the lower cell and then to the lower owner,
        // which keeps the result independent of the order of insertion.
        bool operator<(const Step& other) const
        {
            if (time != other.time) return time > other.time;
            return cell != other.cell ? cell > other.cell : owner > other.owner;
        }
    };
    std::priority_queue<Step> steps;
    Cells<float> times(_frame.Count(), INFINITY);
    const auto begin = [&](int cell, int owner) {
        times[cell] = 0;
        steps.push({0, cell, owner});
    };
    const auto beginAt = [&](glm::dvec2 at, glm::dvec2 place, int owner, const std::string& where) {
        const int cell = FindLand(place);
        if (cell < 0) throw SourceError(where, fmt::format("{}, {} lies in the water", at.x, at.y));
        begin(cell, owner);
    };
    std::vector<int> groups(_board.territories.size(), Provinces::anyone), holders; // holders by group, if there is one
    for (const std::vector<int>& sharers : _provinces.Groups()) {
        for (int sharer : sharers) groups[sharer] = int(holders.size());
        // A group with one holder is settled from the beginning; with several it stays unclaimed,
        // and the sharers have to grow into it.
        holders.push_back(sharers.size() == 1 ? sharers[0] : unclaimed);
    }
    // Those who hold their provinces alone don't begin at their places: all of their land begins
    // at once further down.
    for (const BoardSource::Territory& territory : _board.territories)
        if (groups[territory.id] < 0 || holders[groups[territory.id]] == unclaimed)
            for (size_t i = 0; i < territory.at.size(); i++)
                beginAt(territory.at[i], _starts[territory.id][i], territory.id, territory.where);
    int neighbours = unclaimed;
    for (int i = 0; i < int(_board.inactives.size()); i++) {
        const BoardSource::Inactive& land = _board.inactives[i];
        // Inactive lands count downward from firstInactive. If several are marked as neighbours,
        // the last one gets those provinces.
        if (land.areNeighbours) neighbours = firstInactive - i;
        for (glm::dvec2 at : land.at) beginAt(at, _projection.Place(at), firstInactive - i, land.where);
    }
    for (int cell = 0; cell < _frame.Count(); cell++) {
        const int group = _groups[cell];
        if (_owners[cell] != unclaimed || group == Provinces::anyone || group == Provinces::added) continue;
        const int holder = group == Provinces::neighbours ? neighbours : holders[group];
        // Without such an inactive land the neighbours' provinces have no holder, and nobody
        // begins there.
        if (holder != unclaimed) begin(cell, holder);
    }
    // Territories enter their own group and land without one; inactive land has a negative owner
    // and enters the neighbours' provinces instead.
    const auto mayOwn = [&](int owner, int cell) {
        return _provinces.IsEmpty() || _groups[cell] == Provinces::anyone || _groups[cell] == Provinces::added ||
               _groups[cell] == (owner < 0 ? Provinces::neighbours : groups[owner]);
    };
    Cells<float> costs(_frame.Count());
    EachRow(_frame, [&](int y) {
        for (int cell = _frame.At(0, y); cell < _frame.At(0, y + 1); cell++)
            if (_owners[cell] == unclaimed) costs[cell] = float(GetCost(cell));
    });
    while (!steps.empty()) {
        const Step step = steps.top();
        steps.pop();
        // A cell may wait in the queue several times, once for each better time that was found.
        // The first to come out is the earliest, and the others are skipped here.
        if (_owners[step.cell] != unclaimed) continue;
        _owners[step.cell] = step.owner;
        for (int cell : GetNeighbours(step.cell)) {
            if (_owners[cell] != unclaimed || !mayOwn(step.owner, cell)) continue;
            // The arrival time whose slope fits the ground, from the earlier neighbour along each axis.
            const auto earliest = [&](int offset) {
                float time = INFINITY;
                // Only cells of the same front count, as another front's times say nothing about
                // this one. The rim of water keeps steps along x from joining the ends of two
                // rows.
                for (int other : {cell - offset, cell + offset})
                    if (other >= 0 && other < _frame.Count() && _owners[other] == step.owner)
                        time = std::min(time, times[other]);
                return double(time);
            };
            // A weight of 2 halves the cost, so the front gets twice as far in the same time.
            // Inactive land has a weight of 1.
            const double cost = costs[cell] / (step.owner < 0 ? 1 : _board.territories[step.owner].weight);
            const double a = earliest(1), b = earliest(_frame.width);
            // Solves (t - a)² + (t - b)² = cost². With both neighbours at 0 and a cost of 1 the
            // cell is reached at 0.71, as on a diagonal front. If one is later by the cost or
            // more, or not reached at all, the front comes straight from the other.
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
    // The search reads this copy, so an island doesn't go to an owner that merely got the island
    // beside it in this same step.
    const Cells<int> before = _owners;
    std::vector<int> fringe;
    for (const std::vector<int>& island : GetPatches([](int owner) { return owner == unclaimed; })) {
        int owner = water;
        const int group = _groups[island[0]];
        // An island in a province goes to the holder or sharer whose first start is nearest,
        // whatever its size, so that it stays within the group.
        if (group >= 0) {
            owner = *std::ranges::min_element(_provinces.Groups()[group], {}, [&](int sharer) {
                return glm::distance(_frame.Center(island[0]), _starts[sharer][0]);
            });
        } else if (double(island.size()) * cellSize * cellSize >= leastIsland) {
            std::unordered_set<int> reached(island.begin(), island.end());
            fringe = island;
            // Widens ring by ring over water and unclaimed land until it meets the first owner. If
            // there is none, the island becomes water.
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
    // Boats only take water, so one that overlaps the shore or a slipway loses that part instead
    // of covering land.
    for (int cell = 0; cell < _frame.Count(); cell++)
        if (boats[cell] > 0.5f && _owners[cell] == water) _owners[cell] = Fleet();
}

std::array<int, 4> Ground::GetNeighbours(int cell) const
{
    // At the first and last cell and in the lowest and highest row a missing neighbour is replaced
    // by the cell itself, which callers pass over as seen or owned. The end of a row does lead to
    // the start of the next one, but both lie in the rim of water.
    const int last = _frame.Count() - 1;
    return {std::min(cell + 1, last), std::max(cell - 1, 0), cell + _frame.width > last ? cell : cell + _frame.width,
            cell < _frame.width ? cell : cell - _frame.width};
}

// A patch is land of a single owner connected along cell edges, not across corners. Two owners
// that both fit the condition still get separate patches, and the first cell of each has its
// lowest number.
std::vector<std::vector<int>> Ground::GetPatches(const std::function<bool(int owner)>& isMeant) const
{
    std::vector<std::vector<int>> patches;
    std::vector<char> isSeen(_frame.Count());
    for (int start = 0; start < _frame.Count(); start++) {
        const int owner = _owners[start];
        if (isSeen[start] || !isMeant(owner)) continue;
        std::vector<int>& patch = patches.emplace_back(1, start);
        isSeen[start] = true;
        // The patch serves as its own queue and grows during the loop, hence the index instead of
        // iterators.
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
