/*
 * Reads the seats of a scenario and gives the territories of a board source the colours of their
 * holders, changing the source in place. A first pass maps the names of held land to colours, a
 * second looks up the territories there.
 */
#include "Owners.h"
#include "SourceError.h"
#include <map>
#include <toml++/toml.h>

static glm::vec3 ColorOf(const toml::table& seat)
{
    static const glm::vec3 neutral(0.66f, 0.52f, 0.33f);
    static const std::map<std::string, glm::vec3, std::less<>> colors = {
        {"red", {0.89f, 0.20f, 0.18f}},    {"blue", {0.22f, 0.44f, 0.85f}},   {"green", {0.35f, 0.68f, 0.28f}},
        {"yellow", {0.95f, 0.75f, 0.22f}}, {"orange", {0.93f, 0.52f, 0.18f}}, {"pink", {0.87f, 0.33f, 0.70f}},
        {"black", {0.25f, 0.25f, 0.28f}},  {"white", {0.86f, 0.86f, 0.88f}},
    };
    // A neutral seat is brown even if it names a colour; an unknown or missing colour ends as
    // brown too.
    if (seat["ai"].value_or(std::string()) == "neutral") return neutral;
    const auto color = colors.find(seat["color"].value_or(std::string()));
    return color == colors.end() ? neutral : color->second;
}

void Owners::Paint(BoardSource& source, const std::string& scenario)
{
    const toml::table file = toml::parse_file(scenario);
    const toml::array* seats = file["seat"].as_array();
    if (!seats) throw SourceError(scenario, "a scenario needs seats");
    std::map<std::string, glm::vec3, std::less<>> holders; // by the name of a territory or continent
    // emplace keeps the first entry, so the earlier seat wins a name that is listed twice.
    for (const toml::node& seat : *seats)
        if (const toml::table* land = (*seat.as_table())["land"].as_table())
            for (const auto& [name, units] : *land) holders.emplace(name.str(), ColorOf(*seat.as_table()));
    for (BoardSource::Territory& territory : source.territories) {
        auto holder = holders.find(territory.name);
        // The territory's own name goes before its continent's, so a seat can hold a continent
        // except for single territories.
        if (holder == holders.end()) holder = holders.find(source.continents[territory.continent].name);
        territory.owner = holder == holders.end() ? source.inactiveColor : holder->second;
    }
}
