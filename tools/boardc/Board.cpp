#include "Board.h"
#include "Distances.h"
#include "SourceError.h"
#include <algorithm>
#include <map>

constexpr double leastBorder = 5; // board units; less is a touch that nobody can judge

Board::Board(const BoardSource& source, const Ground& ground) : source(source), ground(ground)
{
    for (const BoardSource::Territory& territory : source.territories) territories.push_back({&territory});
    FindCenters();
    FindLinks();
}

void Board::FindCenters()
{
    const GridFrame& frame = ground.Frame();
    const Cells<int>& owners = ground.Owners();
    Cells<char> isEdge(frame.Count());
    for (int i = frame.width; i < frame.Count(); i++)
        if (owners[i] != owners[i - 1] || owners[i] != owners[i - frame.width]) isEdge[i] = true;
    const Cells<float> room = GetDistances(frame, isEdge);
    for (int i = 0; i < frame.Count(); i++) {
        if (owners[i] < 0) continue;
        Territory& territory = territories[owners[i]];
        if (room[i] > territory.room) territory.room = room[i], territory.center = frame.Center(i);
    }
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
            throw SourceError(source.file, source.line, fmt::format("{} and {} share no border", a, b));
    }
    for (const auto& [pair, count] : borders) {
        const auto [a, b] = pair;
        if (count * frame.cell < leastBorder)
            throw SourceError(source.file, territories[a].source->line,
                              fmt::format("{} barely touches {}", territories[a].source->name, territories[b].source->name));
        territories[a].links.push_back(b);
        territories[b].links.push_back(a);
    }
    for (const BoardSource::SeaLink& link : source.seaLinks) {
        const int from = GetID(link.from, link.line), to = GetID(link.to, link.line);
        if (from == to || std::ranges::count(territories[from].links, to))
            throw SourceError(source.file, link.line, fmt::format("{} and {} are linked already", link.from, link.to));
        bridges.push_back({from, to, link.wraps});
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
