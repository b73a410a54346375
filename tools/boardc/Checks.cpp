/*
 * Collects what is wrong with a board as a list of messages instead of stopping at the first. It
 * starts with the faults the board already carries, then compares names, bonuses and the number of
 * territories with the map table, and last looks at links and distances. Links are used as
 * indices, so the territories have to stand in the order of their ids.
 */
#include "Checks.h"
#include "SourceError.h"
#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <set>

constexpr double farthest = 250; // between the pieces of neighbours, in board units

std::vector<std::string> FindFaults(const Board& board, const MapRow& map)
{
    std::vector<std::string> faults = board.faults;
    const auto complain = [&](const std::string& where, const std::string& what) {
        faults.push_back(SourceError(where, what).what());
    };
    const BoardSource& source = board.source;

    std::set<std::string> names;
    // The set is emptied between territories and continents, so a continent may share its name
    // with a territory but not with another continent.
    const auto checkName = [&](const std::string& where, const std::string& name) {
        if (name.find(',') != std::string::npos) complain(where, fmt::format("\"{}\" has a comma", name));
        if (!names.insert(name).second) complain(where, fmt::format("there are two of the name {}", name));
    };
    for (const BoardSource::Territory& territory : source.territories) checkName(territory.where, territory.name);
    names.clear();
    std::vector<int> bonuses;
    for (const BoardSource::Continent& continent : source.continents) {
        checkName(continent.where, continent.name);
        bonuses.push_back(continent.bonus);
    }
    // The order counts too: 5, 2 is not the same as 2, 5.
    if (bonuses != map.bonuses)
        complain(source.where, fmt::format("the continents give {}, but the map table says {}",
                                           fmt::join(bonuses, ", "), fmt::join(map.bonuses, ", ")));
    if (int(board.territories.size()) != map.territories)
        complain(source.where,
                 fmt::format("the map table has {} territories, not {}", map.territories, board.territories.size()));

    // The list is its own queue: it grows while the loop runs over it, until no link leads from
    // the first territory to a new one.
    std::vector<int> reached{0};
    for (size_t i = 0; i < reached.size(); i++)
        for (int link : board.territories[reached[i]].links)
            if (std::ranges::find(reached, link) == reached.end()) reached.push_back(link);
    for (const Board::Territory& territory : board.territories) {
        const auto& [name, where] = std::tie(territory.source->name, territory.source->where);
        if (std::ranges::find(reached, territory.source->id) == reached.end())
            complain(where, fmt::format("no way leads from {} to {}", source.territories[0].name, name));
        for (int link : territory.links) {
            const Board::Territory& other = board.territories[link];
            // A pair is measured once, from the lower id. The last link of a territory with a
            // mirror isn't measured at all.
            if (link < territory.source->id || (territory.mirror && link == territory.links.back())) continue;
            const double distance = glm::distance(territory.center, other.center);
            // Sets make the order of the two names irrelevant. With a spacing of 60, neighbours at
            // 60 and at 250 units still pass.
            const bool isNeeded = std::ranges::any_of(source.unspaced, [&](const auto& pair) {
                return std::set{pair.first, pair.second} == std::set{name, other.source->name};
            });
            if ((distance < source.spacing || distance > farthest) && !isNeeded)
                complain(where, fmt::format("{} stands {:.0f} units from {}", name, distance, other.source->name));
        }
    }
    return faults;
}
