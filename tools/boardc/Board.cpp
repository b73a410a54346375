#include "Board.h"
#include "Distances.h"
#include "SourceError.h"
#include <algorithm>
#include <array>
#include <map>

constexpr double leastBorder = 5; // board units; less is a touch that nobody can judge

Board::Board(const BoardSource& source, const Projection& projection, const Ground& ground)
    : source(source), ground(ground), borders(ground.Frame(), ground.Owners())
{
    for (const BoardSource::Territory& territory : source.territories) territories.push_back({&territory});
    for (const BoardSource::Stroke& range : source.mountains) {
        mountains.push_back(range);
        for (glm::dvec2& point : mountains.back().line) point = projection.Place(point);
    }
    for (Territory& territory : territories)
        if (territory.source->place) territory.center = projection.Place(*territory.source->place);
    FindCenters();
    FindLinks();
    FindTones();
    for (Bridge& bridge : bridges) FindPath(bridge);
}

void Board::FindCenters()
{
    const GridFrame& frame = ground.Frame();
    const Cells<int>& owners = ground.Owners();
    Cells<char> isEdge(frame.Count());
    for (int i = frame.width; i < frame.Count(); i++)
        if (owners[i] != owners[i - 1] || owners[i] != owners[i - frame.width]) isEdge[i] = true;
    room = GetDistances(frame, isEdge);
    for (int i = 0; i < frame.Count(); i++) {
        if (owners[i] < 0) continue;
        Territory& territory = territories[owners[i]];
        if (territory.source->place || room[i] <= territory.room) continue;
        territory.room = room[i];
        territory.center = frame.Center(i);
    }
    for (Territory& territory : territories) {
        const int cell = frame.At(territory.center);
        if (cell < 0 || owners[cell] != territory.source->id)
            Complain(territory.source->line, fmt::format("the place of {} lies outside it", territory.source->name));
        else
            territory.room = room[cell];
    }
}

// The shortest way over open water that also leaves and arrives on the sides that face each other.
void Board::FindPath(Bridge& bridge)
{
    const Territory &from = territories[bridge.from], &to = territories[bridge.to];
    const glm::dvec2 away = bridge.wraps ? *to.mirror : glm::dvec2(0);
    struct Crossing {
        double cost;
        glm::dvec2 from, to;
    };
    std::vector<Crossing> crossings;
    const auto starts = borders.GetRings(bridge.from), ends = borders.GetRings(bridge.to);
    for (const Ring& start : starts) {
        for (const Ring& end : ends) {
            for (glm::dvec2 a : start) {
                for (glm::dvec2 b : end) {
                    b += away;
                    const double detour = glm::distance(a, from.center) + glm::distance(b, to.center + away);
                    crossings.push_back({glm::distance(a, b) + 0.35 * detour, a, b});
                }
            }
        }
    }
    std::ranges::stable_sort(crossings, {}, &Crossing::cost);
    for (const Crossing& crossing : crossings) {
        const glm::dvec2 along = crossing.to - crossing.from, side(-along.y, along.x);
        for (double bend : {0.12, -0.12, 0.0, 0.25, -0.25}) {
            const glm::dvec2 middle = (crossing.from + crossing.to) / 2.0 + side * bend;
            const int parts = std::max(2, int(glm::length(along) / 3));
            bridge.path.clear();
            for (int i = 0; i <= parts; i++) {
                const double t = double(i) / parts;
                bridge.path.push_back(glm::mix(glm::mix(crossing.from, middle, t), glm::mix(middle, crossing.to, t), t));
            }
            if (IsOpenWater(bridge.path)) return;
        }
    }
    bridge.path = {from.center, to.center + away};
    Complain(from.source->line, fmt::format("no open water lies between {} and {}", from.source->name, to.source->name));
}

bool Board::IsOpenWater(const std::vector<glm::dvec2>& path) const
{
    constexpr double shore = 1.5;
    return std::ranges::all_of(path, [&](glm::dvec2 point) {
        if (glm::distance(point, path.front()) < shore || glm::distance(point, path.back()) < shore) return true;
        const int cell = ground.Frame().At(point);
        return cell < 0 || ground.Owners()[cell] == Ground::water;
    });
}

// Neighbours of one continent get different tones.
void Board::FindTones()
{
    constexpr std::array tones{1.f, 0.86f, 1.12f, 0.93f, 1.05f};
    std::vector<int> chosen(territories.size(), -1);
    for (const Territory& territory : territories) {
        std::array<int, tones.size()> uses{};
        for (int link : territory.links)
            if (chosen[link] >= 0) uses[chosen[link]]++;
        chosen[territory.source->id] = int(std::ranges::min_element(uses) - uses.begin());
    }
    for (Territory& territory : territories) territory.tone = tones[chosen[territory.source->id]];
}

void Board::Complain(int line, const std::string& what)
{
    faults.push_back(SourceError(source.file, line, what).what());
}

int Board::GetID(const std::string& name, int line) const
{
    for (const Territory& territory : territories)
        if (territory.source->name == name) return territory.source->id;
    throw SourceError(source.file, line, "no territory is named " + name);
}

void Board::FindLinks()
{
    const GridFrame& frame = ground.Frame();
    const Cells<int>& owners = ground.Owners();
    std::map<std::pair<int, int>, int> borders;
    for (int i = frame.width; i < frame.Count(); i++)
        for (int other : {owners[i - 1], owners[i - frame.width]})
            if (owners[i] >= 0 && other >= 0 && owners[i] != other) borders[std::minmax(owners[i], other)]++;

    for (const auto& [a, b] : source.apart) {
        const int first = GetID(a, source.line), second = GetID(b, source.line);
        if (!borders.erase(std::minmax(first, second)))
            Complain(source.line, fmt::format("{} and {} share no border", a, b));
    }
    for (const auto& [pair, count] : borders) {
        const auto [a, b] = pair;
        if (count * frame.cell < leastBorder)
            Complain(territories[a].source->line,
                     fmt::format("{} barely touches {}", territories[a].source->name, territories[b].source->name));
        territories[a].links.push_back(b);
        territories[b].links.push_back(a);
    }
    for (const BoardSource::SeaLink& link : source.seaLinks) {
        const int from = GetID(link.from, link.line), to = GetID(link.to, link.line);
        if (from == to || std::ranges::count(territories[from].links, to)) {
            Complain(link.line, fmt::format("{} and {} are linked already", link.from, link.to));
            continue;
        }
        bridges.push_back({from, to, link.wraps, {}});
        territories[from].links.push_back(to);
        territories[to].links.push_back(from);
    }
    for (Territory& territory : territories) std::ranges::sort(territory.links);
    for (const Bridge& bridge : bridges) {
        if (!bridge.wraps) continue;
        const auto moveLast = [](std::vector<int>& links, int id) {
            links.erase(std::ranges::find(links, id));
            links.push_back(id);
        };
        moveLast(territories[bridge.from].links, bridge.to);
        moveLast(territories[bridge.to].links, bridge.from);
        Territory &from = territories[bridge.from], &to = territories[bridge.to];
        from.mirror = glm::dvec2(from.center.x < to.center.x ? source.around : -source.around, 0);
        to.mirror = -*from.mirror;
    }
}
