/*
 * Reads the continents of a board file, on top of those of the base it may name. ReadBoard calls
 * itself for the base, so bases can be stacked, and then goes through the board's own list, where
 * AddTerritories appends the land.
 */
#include "Boards.h"
#include "TomlFile.h"

namespace {
void AddTerritories(const toml::node& continent, const char* list, BoardContinent& to)
{
    if (const toml::array* territories = continent.at_path(list).as_array())
        for (const toml::node& territory : *territories)
            to.territories.push_back({territory.at_path("id").value_or(-1),
                                      territory.at_path("name").value_or(std::string()),
                                      territory.at_path("card").value_or(0)});
}
} // namespace

std::vector<BoardContinent> ReadBoard(const std::filesystem::path& boards, const std::string& map, Problems& problems)
{
    toml::table board = ReadToml(boards / (map + ".toml"), problems);
    std::vector<BoardContinent> continents;
    if (auto base = board["base"].value<std::string>()) continents = ReadBoard(boards, *base, problems);
    const toml::array* list = board["continent"].as_array();
    for (std::size_t i = 0; list && i < list->size(); ++i) {
        // Continents match those of the base by their place, not by name. With six in the base, a
        // seventh entry here is a new one.
        if (i == continents.size()) continents.emplace_back();
        const toml::node& continent = *list->get(i);
        continents[i].name = continent.at_path("name").value_or(continents[i].name);
        if (continent.at_path("territories")) continents[i].territories.clear(); // other land than the base has
        // After the clearing above, "territories" replaces the base's land, while
        // "more_territories" alone adds to it.
        AddTerritories(continent, "territories", continents[i]);
        AddTerritories(continent, "more_territories", continents[i]);
    }
    return continents;
}
