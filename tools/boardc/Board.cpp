/*
 * Grows a playable board from its source and the ground's grid of owners. Strokes are projected
 * into board units, then each territory gets a place for its piece, its links, a tone and, where
 * needed, a path over water, and each continent a place for its sign. Distances over the grid and
 * costs summed over candidate places drive nearly all of these choices. The steps build on each
 * other's results, so their order in the constructor matters. Most contradictions in the source
 * are gathered as faults and the work goes on, but an unknown territory name throws.
 */
#include "Board.h"
#include "Distances.h"
#include "Lines.h"
#include "SourceError.h"
#include <algorithm>
#include <array>
#include <cmath>
#include <fmt/format.h>
#include <map>

constexpr double leastBorder = 5; // board units; nobody sees less, so it is no link
constexpr double pieceSize = 15;  // from its middle to its edge, with some air

// The room that a territory's name takes below its piece when the camera is just near enough to show names.
struct NameBox {
    glm::dvec2 low, high;

    NameBox(const Board::Territory& territory, glm::dvec2 center)
    {
        constexpr double letter = 4.6, height = 15, below = 21;
        // Half the size of the box, with 3 units of air at each end: a name of 5 letters gives 4.6
        // * 5 / 2 + 3 = 14.5 across and 7.5 up.
        const glm::dvec2 half(letter * double(territory.source->name.size()) / 2 + 3, height / 2);
        const glm::dvec2 middle = center - glm::dvec2(0, below);
        low = middle - half;
        high = middle + half;
    }
    // Clamping leaves a point alone when it is inside, so the box's edges count as inside.
    bool Has(glm::dvec2 point) const { return glm::clamp(point, low, high) == point; }
    // How deep two of them reach into each other, along the shorter way out.
    double Overlap(const NameBox& other) const
    {
        // Negative along an axis where the boxes are apart, which the 0 below catches. Boxes that
        // share 6 across and 2 upward overlap by 2.
        const glm::dvec2 common = glm::min(high, other.high) - glm::max(low, other.low);
        return std::max(0.0, std::min(common.x, common.y));
    }
    // How far a piece reaches into the box, measured from the box's nearest point: the full 15
    // when the piece's middle is inside, 0 from a distance of 15 on.
    double Covers(glm::dvec2 piece) const
    {
        return std::max(0.0, pieceSize - glm::distance(piece, glm::clamp(piece, low, high)));
    }
};

// The board keeps references to the source and the ground, and each territory points into the
// source's list, so both must outlive the board and that list must not change.
Board::Board(const BoardSource& source, const Projection& projection, const Ground& ground)
    : source(source), ground(ground), borders(ground.Frame(), ground.Owners())
{
    // The source's order is kept because ids and the owners of cells serve as indices into this
    // list.
    for (const BoardSource::Territory& territory : source.territories) territories.push_back({&territory});
    // Takes the strokes by value, so the source keeps its own coordinates. Widths aren't
    // projected: they are in board units already.
    const auto place = [&](std::vector<BoardSource::Stroke> strokes) {
        for (BoardSource::Stroke& stroke : strokes)
            for (glm::dvec2& point : stroke.line) point = projection.Place(point);
        return strokes;
    };
    mountains = place(source.mountains);
    // The ground's walls and gates are taken as they are, without projection; ramparts and gates
    // of the source are projected and added further down.
    walls = ground.GetWalls().pieces;
    gates = ground.GetWalls().gates;
    docks = place(source.docks);
    slipways = place(source.slipways);
    stoneBridges = place(source.stoneBridges);
    boats = place(source.boats);
    roads = place(source.roads);
    lamps = place(source.lamps);
    // The compass needs a second point, since the painter takes north from the difference of the
    // two. On a globe north depends on the place, so a point a little further up is projected as
    // well.
    if (source.compass) {
        compass = place({*source.compass});
        const glm::dvec2 middle = source.compass->line[0];
        // On drawn boards north is above.
        compass[0].line.push_back(source.globe ? projection.Place(middle + glm::dvec2(0, 0.5))
                                               : compass[0].line[0] + glm::dvec2(0, 1));
    }
    for (BoardSource::Stroke& rampart : place(source.ramparts)) walls.push_back(std::move(rampart));
    for (BoardSource::Stroke& gate : place(source.gates)) gates.push_back(std::move(gate));
    for (Territory& territory : territories)
        if (territory.source->place) territory.center = projection.Place(*territory.source->place);
    // Spreading needs the first centers and _clear, links need the final centers for their
    // mirrors, tones need the links, and labels need the centers with their room.
    FindCenters();
    SpreadCenters();
    FindLinks();
    FindTones();
    FindLabels();
    const GridFrame& frame = ground.Frame();
    const Cells<int>& owners = ground.Owners();
    // Marks where land meets other land, but not the coast: link ends have to be on the coast, and
    // only borders should push them away.
    Cells<char> isBorder(frame.Count());
    for (int i = frame.width; i < frame.Count(); i++)
        for (int other : {owners[i - 1], owners[i - frame.width]})
            if (owners[i] != other && owners[i] != Ground::water && other != Ground::water) isBorder[i] = true;
    const Cells<float> toBorder = GetDistances(frame, isBorder);
    // One bridge after the other: each path avoids those found before it, so the order of the sea
    // links decides who gets the better water.
    for (Bridge& bridge : bridges) FindPath(bridge, toBorder);
}

// Measures the room of each cell, once without walls and once with them, then gives each territory
// without a fixed place a first center. Fixed places are kept and only checked.
void Board::FindCenters()
{
    const GridFrame& frame = ground.Frame();
    const Cells<int>& owners = ground.Owners();
    Cells<char> isEdge(frame.Count());
    // A cell is an edge when its owner differs from the cell before it or the one a row earlier,
    // water included. The first row is left out because it has no earlier row.
    for (int i = frame.width; i < frame.Count(); i++)
        if (owners[i] != owners[i - 1] || owners[i] != owners[i - frame.width]) isEdge[i] = true;
    // Taken before walls are marked, so room ignores them while _clear below sees them. Labels may
    // cross a wall, pieces may not stand on one.
    room = GetDistances(frame, isEdge);
    for (const auto* strokes : {&walls, &slipways})
        for (const BoardSource::Stroke& stroke : *strokes)
            for (size_t i = 0; i + 1 < stroke.line.size(); i++) {
                const glm::dvec2 a = stroke.line[i], b = stroke.line[i + 1];
                // The box around the piece of line is widened by the stroke's width, then the
                // exact distance picks the cells within half that width.
                frame.EachIn(glm::min(a, b) - stroke.width, glm::max(a, b) + stroke.width, [&](int cell) {
                    if (GetDistance(frame.Center(cell), a, b) < stroke.width / 2) isEdge[cell] = true;
                });
            }
    _clear = GetDistances(frame, isEdge);
    std::vector<glm::dvec3> sums(territories.size(), glm::dvec3(0)); // of the places, and their number
    for (int i = 0; i < frame.Count(); i++) {
        if (owners[i] < 0) continue;
        // For now this is the largest clearance anywhere in the territory; the last loop replaces
        // it with the clearance at the center.
        territories[owners[i]].room = std::max(territories[owners[i]].room, double(_clear[i]));
        sums[owners[i]] += glm::dvec3(frame.Center(i), 1);
    }
    // Long lands have much room in many places: there the one nearest to their middle.
    constexpr double much = 0.93;
    std::vector<double> nearest(territories.size(), INFINITY);
    for (int i = 0; i < frame.Count(); i++) {
        if (owners[i] < 0 || territories[owners[i]].source->place) continue;
        Territory& territory = territories[owners[i]];
        const glm::dvec3 sum = sums[owners[i]];
        const double away = glm::distance(frame.Center(i), glm::dvec2(sum) / sum.z);
        // With a largest clearance of 20, cells from 18.6 on compete, and the one nearest to the
        // middle of all the territory's cells wins.
        if (_clear[i] < much * territory.room || away >= nearest[owners[i]]) continue;
        nearest[owners[i]] = away;
        territory.center = frame.Center(i);
    }
    for (Territory& territory : territories) {
        const int cell = frame.At(territory.center);
        // This also catches a territory that owns no cell, whose center never left its starting
        // value.
        if (cell < 0 || owners[cell] != territory.source->id)
            Complain(territory.source->where, fmt::format("the place of {} lies outside it", territory.source->name));
        else
            territory.room = _clear[cell];
    }
}

// How bad a place on the shore is for the end of a link: at a border nobody sees whose end it is, beside another end
// neither, and names and pieces would cover it.
double Board::GetShoreCost(glm::dvec2 shore, const Cells<float>& toBorder) const
{
    constexpr double clear = 10, end = 12;
    const int cell = ground.Frame().At(shore);
    // A border counts within 10 units: at a distance of 4 it costs 1.5 * 6 = 9. Outside the grid
    // there is no distance to read, so the cost is 0.
    double cost = cell < 0 ? 0 : 1.5 * std::max(0.0, clear - double(toBorder[cell]));
    // Bridges whose path isn't found yet are skipped, the one being worked on among them.
    for (const Bridge& other : bridges)
        if (!other.path.empty())
            for (glm::dvec2 taken : {other.path.front(), other.path.back()})
                cost += 3 * std::max(0.0, end - glm::distance(shore, taken));
    for (const Territory& territory : territories) {
        cost += 3 * std::max(0.0, pieceSize - glm::distance(shore, territory.center));
        if (NameBox(territory, territory.center).Has(shore)) cost += 25;
    }
    return cost;
}

// The shortest way over open water that also leaves and arrives on the sides that face each other.
void Board::FindPath(Bridge& bridge, const Cells<float>& toBorder)
{
    constexpr double shortest = 13; // so that both ends can be told apart
    const Territory &from = territories[bridge.from], &to = territories[bridge.to];
    // For a link across the map's edge each end point is moved by the mirror that FindLinks set,
    // so the path leads to the copy of the second territory.
    const glm::dvec2 away = bridge.wraps ? *to.mirror : glm::dvec2(0);
    struct Shore {
        glm::dvec2 point;
        double cost;
    };
    const auto getShores = [&](const Territory& territory) {
        std::vector<Shore> shores;
        for (const Ring& ring : borders.GetRings(territory.source->id))
            for (glm::dvec2 point : ring)
                shores.push_back(
                    {point, 0.35 * glm::distance(point, territory.center) + GetShoreCost(point, toBorder)});
        return shores;
    };
    struct Crossing {
        double cost;
        glm::dvec2 from, to;
    };
    // Pairs every shore point of one side with every one of the other. The pull towards both
    // centers inside the shore costs is what favours the sides that face each other.
    std::vector<Crossing> crossings;
    const std::vector<Shore> starts = getShores(from), ends = getShores(to);
    for (const Shore& start : starts) {
        for (const Shore& end : ends) {
            const double length = glm::distance(start.point, end.point + away);
            // A crossing below 13 units pays four times what it lacks: one of 8 counts as 8 + 4 *
            // 5 = 28, more than one of 20.
            crossings.push_back(
                {length + 4 * std::max(0.0, shortest - length) + start.cost + end.cost, start.point, end.point + away});
        }
    }
    // Stable, so crossings of equal cost keep their order and the same source gives the same
    // board.
    std::ranges::stable_sort(crossings, {}, &Crossing::cost);
    // Beside another link only where there is no other way.
    for (bool isAlone : {true, false}) {
        for (const Crossing& crossing : crossings) {
            const glm::dvec2 along = crossing.to - crossing.from, side(-along.y, along.x);
            // Shares of the crossing's length. Slight curves come before the straight line, the
            // strong ones last.
            for (double bend : {0.12, -0.12, 0.0, 0.25, -0.25}) {
                // This is the control point of a quadratic curve, which itself moves aside only
                // half as far: over 50 units a bend of 0.12 puts the point 6 units aside and the
                // curve 3.
                const glm::dvec2 middle = (crossing.from + crossing.to) / 2.0 + side * bend;
                // About one point for every 3 units, so narrow land between the ends is noticed;
                // 50 units make 16 parts.
                const int parts = std::max(2, int(glm::length(along) / 3));
                std::vector<glm::dvec2> path;
                for (int i = 0; i <= parts; i++) {
                    const double t = double(i) / parts;
                    path.push_back(glm::mix(glm::mix(crossing.from, middle, t), glm::mix(middle, crossing.to, t), t));
                }
                if (!IsOpenWater(path) || (isAlone && IsBesideLink(path))) continue;
                bridge.path = std::move(path);
                return;
            }
        }
    }
    // The straight line between the centers keeps the path from being empty, so code that reads
    // its ends still works and the board can be looked at.
    bridge.path = {from.center, to.center + away};
    Complain(from.source->where,
             fmt::format("no open water lies between {} and {}", from.source->name, to.source->name));
}

bool Board::IsOpenWater(const std::vector<glm::dvec2>& path) const
{
    constexpr double shore = 1.5;
    return std::ranges::all_of(path, [&](glm::dvec2 point) {
        // Near its ends a path touches the land it links, so points within 1.5 units of either end
        // aren't checked.
        if (glm::distance(point, path.front()) < shore || glm::distance(point, path.back()) < shore) return true;
        const int cell = ground.Frame().At(point);
        // Outside the grid counts as open water, as links across the map's edge have to leave it.
        return cell < 0 || ground.Owners()[cell] == Ground::water;
    });
}

bool Board::IsBesideLink(const std::vector<glm::dvec2>& path) const
{
    // Points are compared with points, which is enough because paths over water have them much
    // closer together than 8 units.
    constexpr double beside = 8;
    for (const Bridge& other : bridges)
        for (glm::dvec2 taken : other.path)
            for (glm::dvec2 point : path)
                if (glm::distance(point, taken) < beside) return true;
    return false;
}

// Neighbours of one continent get different tones.
void Board::FindTones()
{
    constexpr std::array tones{1.f, 0.86f, 1.12f, 0.93f, 1.05f};
    // -1 stands for a territory without a tone yet. They are served in order, so only links to
    // earlier ones count.
    std::vector<int> chosen(territories.size(), -1);
    for (const Territory& territory : territories) {
        std::array<int, tones.size()> uses{};
        // Links over water and into other continents count as well.
        for (int link : territory.links)
            if (chosen[link] >= 0) uses[chosen[link]]++;
        // Picks the tone least used among the neighbours, the first of them on a tie. With up to
        // four neighbours one of the five is always free; beyond that a tone may repeat.
        chosen[territory.source->id] = int(std::ranges::min_element(uses) - uses.begin());
    }
    for (Territory& territory : territories) territory.tone = tones[chosen[territory.source->id]];
}

void Board::Complain(const std::string& where, const std::string& what)
{
    // The error is made only for its text with file and line and isn't thrown, so one run can
    // report many faults.
    faults.push_back(SourceError(where, what).what());
}

// Pieces and names need room: each place moves away from those too close, as long as it stays well inside its land.
void Board::SpreadCenters()
{
    constexpr double piece = 14, stride = 3;
    // Below spacing two pieces start to push each other, below tooNear much harder.
    const double tooNear = source.spacing + 1, spacing = source.spacing + 8;
    const GridFrame& frame = ground.Frame();
    std::vector<std::vector<glm::dvec2>> places(territories.size());
    // The loops end at the negated corner, which takes the grid to be centered on 0.
    for (double y = frame.corner.y; y < -frame.corner.y; y += stride) {
        for (double x = frame.corner.x; x < -frame.corner.x; x += stride) {
            const int cell = frame.At({x, y}), owner = cell < 0 ? Ground::water : ground.Owners()[cell];
            // A place needs a clearance of 14, or 70 percent of what the first center has where
            // that is less: a small land with room 10 accepts places from 7 on.
            if (owner >= 0 && _clear[cell] >= std::min(piece, territories[owner].room * 0.7))
                places[owner].emplace_back(x, y);
        }
    }
    std::vector<glm::dvec2> middles;
    // The first centers are kept, so wandering is paid for from there and can't add up unnoticed
    // over the rounds.
    for (const Territory& territory : territories) middles.push_back(territory.center);
    // Each move changes the costs of the others, and those later in the list see it in the same
    // round. Repeating lets crowded groups settle.
    for (int round = 0; round < 12; round++) {
        for (size_t i = 0; i < territories.size(); i++) {
            if (territories[i].source->place) continue;
            const auto cost = [&](glm::dvec2 place) {
                const glm::dvec2 moved = place - middles[i];
                // Moving 10 units away costs 3, while each unit of clearance is worth 6, up to 24;
                // more room than that earns nothing.
                double sum = 0.03 * glm::dot(moved, moved) - 6 * std::min(24.f, _clear[frame.At(place)]);
                const NameBox name(territories[i], place);
                for (size_t k = 0; k < territories.size(); k++) {
                    const glm::dvec2 other = territories[k].center;
                    // For the territory itself the distance is set to spacing, which makes both
                    // terms below 0.
                    const double distance = k == i ? spacing : glm::distance(place, other);
                    if (k != i && distance < 2 * spacing) {
                        const NameBox otherName(territories[k], other);
                        sum += 25 * (name.Overlap(otherName) + name.Covers(other) + otherName.Covers(place));
                    }
                    // At 10 units below spacing the first term gives 100 and the second, 3 below
                    // tooNear, 5 * 9 = 45.
                    sum += std::pow(std::max(0.0, spacing - distance), 2) +
                           5 * std::pow(std::max(0.0, tooNear - distance), 2);
                }
                return sum;
            };
            // Starting from the present place means that a tie moves nothing.
            double best = cost(territories[i].center);
            for (glm::dvec2 place : places[i]) {
                const double here = cost(place);
                if (here < best) best = here, territories[i].center = place;
            }
        }
    }
    // The centers may have moved, so their clearance is read again; labels use it as a weight.
    for (Territory& territory : territories) territory.room = _clear[frame.At(territory.center)];
}

// Throws where others complain, because there is no id to go on with. That ends the construction
// of the board.
int Board::GetID(const std::string& name, const std::string& where) const
{
    for (const Territory& territory : territories)
        if (territory.source->name == name) return territory.source->id;
    throw SourceError(where, "no territory is named " + name);
}

// A continent's bonus with the name below it, as large as players see them from home. Its place is where the two touch.
struct Sign {
    static constexpr double radius = 29, high = 18; // of the bonus; half the name's height
    glm::dvec2 bonus, name;
    double half; // of the name's width

    // The bonus stands above the place and the name below, so circle and name meet at it. A name
    // of 10 letters is 2 * (13 + 42) = 110 wide.
    Sign(glm::dvec2 place, const std::string& text)
        : bonus(place + glm::dvec2(0, radius)), name(place - glm::dvec2(0, high)), half(13 + 4.2 * double(text.size()))
    {
    }
    // How far one of them has to go to lay open the other.
    double Overlap(const Sign& other) const
    {
        // Takes the distance of two middles and the sum of their half sizes, so against a name the
        // round bonus counts as a square.
        const auto common = [](glm::dvec2 way, glm::dvec2 room) {
            const glm::dvec2 inside = room - glm::abs(way);
            return std::max(0.0, std::min(inside.x, inside.y));
        };
        return std::max({0.0, 2 * radius - glm::distance(bonus, other.bonus),
                         common(name - other.name, {half + other.half, 2 * high}),
                         common(name - other.bonus, {half + radius, high + radius}),
                         common(bonus - other.name, {other.half + radius, high + radius})});
    }
};

// Continents show their names on their own land: as near to its middle as none hides another.
void Board::FindLabels()
{
    constexpr double stride = 8;
    const GridFrame& frame = ground.Frame();
    const auto getContinent = [&](glm::dvec2 place) {
        const int cell = frame.At(place), owner = cell < 0 ? Ground::water : ground.Owners()[cell];
        // Water, inactive land, places outside the grid and those within 4 units of a border or
        // coast belong to no continent here.
        return owner < 0 || room[cell] < 4 ? -1 : territories[owner].source->continent;
    };
    const int count = int(source.continents.size());
    std::vector<std::vector<glm::dvec2>> places(count);
    for (double y = frame.corner.y; y < -frame.corner.y; y += stride)
        for (double x = frame.corner.x; x < -frame.corner.x; x += stride)
            if (const int id = getContinent({x, y}); id >= 0) places[id].emplace_back(x, y);
    // The tiny start keeps the division below defined for a continent without territories.
    std::vector<double> weights(count, 1e-9);
    labels.assign(count, glm::dvec2(0));
    // The middle of a continent is the mean of its centers, with roomy territories pulling harder.
    for (const Territory& territory : territories) {
        labels[territory.source->continent] += territory.center * territory.room;
        weights[territory.source->continent] += territory.room;
    }
    for (int id = 0; id < count; id++) labels[id] /= weights[id];
    const std::vector<glm::dvec2> middles = labels;
    for (int round = 0; round < 8; round++) {
        for (int id = 0; id < count; id++) {
            const auto cost = [&](glm::dvec2 place) {
                const Sign sign(place, source.continents[id].name);
                double sum = glm::distance(place, middles[id]);
                // Probes both ends and the middle of bonus and name. A name that sticks out costs
                // more than a bonus that does.
                for (const double aside : {-1.0, 0.0, 1.0}) {
                    if (getContinent(sign.bonus + glm::dvec2(aside * Sign::radius, 0)) != id) sum += 15;
                    if (getContinent(sign.name + glm::dvec2(aside * sign.half, 0)) != id) sum += 25;
                }
                for (int other = 0; other < count; other++)
                    if (other != id) sum += 30 * sign.Overlap({labels[other], source.continents[other].name});
                return sum;
            };
            // A middle that falls into water or a neighbour's land gets an infinite cost, so any
            // place on the own land beats it. Without such places the label stays there.
            double best = getContinent(labels[id]) == id ? cost(labels[id]) : INFINITY;
            for (const glm::dvec2 place : places[id]) {
                const double here = cost(place);
                if (here < best) best = here, labels[id] = place;
            }
        }
    }
}

// Collects links from shared borders, takes out those the source keeps apart and adds those over
// water. Each link is entered on both sides.
void Board::FindLinks()
{
    const GridFrame& frame = ground.Frame();
    const Cells<int>& owners = ground.Owners();
    // Counts border cells by pair, the smaller id first, so both directions fall into one entry.
    // Cells of a wall don't count, so a border that is walled all along gives no link.
    std::map<std::pair<int, int>, int> borders;
    for (int i = frame.width; i < frame.Count(); i++)
        for (int other : {owners[i - 1], owners[i - frame.width]})
            if (owners[i] >= 0 && other >= 0 && owners[i] != other && !ground.IsWall(i))
                borders[std::minmax(owners[i], other)]++;

    for (const auto& [a, b] : source.apart) {
        const int first = GetID(a, source.where), second = GetID(b, source.where);
        // Erasing tells how many entries went; 0 means that the source parts two territories that
        // never touched.
        if (!borders.erase(std::minmax(first, second)))
            Complain(source.where, fmt::format("{} and {} share no border", a, b));
    }
    for (const auto& [pair, count] : borders) {
        const auto [a, b] = pair;
        // The count times the cell's size gives roughly the border's length: with cells of 0.5,
        // nine of them make 4.5 and are too few.
        if (count * frame.cell < leastBorder) continue;
        territories[a].links.push_back(b);
        territories[b].links.push_back(a);
    }
    for (const BoardSource::SeaLink& link : source.seaLinks) {
        const int from = GetID(link.from, link.where), to = GetID(link.to, link.where);
        if (from == to || std::ranges::count(territories[from].links, to)) {
            Complain(link.where, fmt::format("{} and {} are linked already", link.from, link.to));
            continue;
        }
        // The path stays empty until FindPath, and the cost functions take an empty path as not
        // there yet.
        bridges.push_back({from, to, link.wraps, {}});
        territories[from].links.push_back(to);
        territories[to].links.push_back(from);
    }
    for (Territory& territory : territories) std::ranges::sort(territory.links);
    // Has to come after the sorting, which would move the link across the map's edge back among
    // the others.
    for (const Bridge& bridge : bridges) {
        if (!bridge.wraps) continue;
        const auto moveLast = [](std::vector<int>& links, int id) {
            links.erase(std::ranges::find(links, id));
            links.push_back(id);
        };
        moveLast(territories[bridge.from].links, bridge.to);
        moveLast(territories[bridge.to].links, bridge.from);
        Territory &from = territories[bridge.from], &to = territories[bridge.to];
        // The territory on the left gets its copy beyond the right edge, the other one beyond the
        // left edge, each a full turn away.
        from.mirror = glm::dvec2(from.center.x < to.center.x ? source.around : -source.around, 0);
        to.mirror = -*from.mirror;
    }
}
