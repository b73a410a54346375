/*
 * Sorts the coast's lands by who holds them, and changes the board and the coast on the way. Lands
 * left out are erased first, so that _lands matches the coast's final order; anything that indexes
 * by land must come after this. Wrong names and conflicting claims throw a SourceError.
 */
#include "Provinces.h"
#include "SourceError.h"
#include <algorithm>
#include <map>
#include <set>

Provinces::Provinces(BoardSource& board, std::vector<Land>& coast)
{
    // Collected before the erasing, so a name that is left out still counts as known.
    std::set<std::string> known;
    for (const Land& land : coast) known.insert(land.name);
    const auto check = [&](const std::string& where, const std::string& name) {
        if (!known.contains(name)) throw SourceError(where, "there is no province " + name);
    };
    for (const std::string& name : board.leaveOut) check(board.where, name);
    std::erase_if(coast, [&](const Land& land) { return std::ranges::count(board.leaveOut, land.name) > 0; });

    // The key is a set: territories naming A, B and B, A land in one group.
    std::map<std::set<std::string>, int> groups;
    std::map<std::string, int> holders;
    for (const BoardSource::Territory& territory : board.territories) {
        if (territory.provinces.empty()) continue;
        const auto [group, isNew] =
            groups.try_emplace({territory.provinces.begin(), territory.provinces.end()}, int(_groups.size()));
        if (isNew) _groups.emplace_back();
        std::vector<int>& sharers = _groups[group->second];
        sharers.push_back(territory.id);
        // Ids serve as indices into the territories here.
        if (sharers.size() > 1 && (territory.at.empty() || board.territories[sharers[0]].at.empty()))
            throw SourceError(territory.where, "territories that share provinces need \"at\"");
        for (const std::string& name : territory.provinces) {
            check(territory.where, name);
            // Emplace keeps the first holder, so groups A, B and B, C clash over B: sharing is all
            // or nothing.
            if (holders.emplace(name, group->second).first->second != group->second)
                throw SourceError(territory.where, name + " belongs to others too");
        }
    }
    for (const Land& land : coast) {
        const auto holder = holders.find(land.name);
        _lands.push_back(holder != holders.end()          ? holder->second
                         : land.name.empty() || IsEmpty() ? anyone
                                                          : neighbours);
    }
    const bool hasNeighbours = std::ranges::count(_lands, neighbours) > 0;
    if (hasNeighbours && std::ranges::none_of(board.inactives, &BoardSource::Inactive::areNeighbours))
        board.inactives.insert(board.inactives.begin(), {board.where, {}, {}, true});
}
