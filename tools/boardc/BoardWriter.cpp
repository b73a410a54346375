#include "BoardWriter.h"
#include <cmath>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

static double Round(double value) { return std::round(value * 100) / 100 + 0.0; }

static Json Vector(glm::dvec2 point, double height = 0) { return {Round(point.x), Round(height), Round(point.y)}; }

// "Northwest Territory" is common_northwestTerritory in the tables of names.
static std::string GetTranslationID(const std::string& name)
{
    std::string id = "common_";
    bool isUpper = false;
    for (char letter : name) {
        if (letter == ' ') {
            isUpper = true;
            continue;
        }
        id += char(isUpper ? std::toupper(letter) : id.size() == 7 ? std::tolower(letter) : letter);
        isUpper = false;
    }
    return id;
}

std::string WriteDescription(const Board& board)
{
    Json regions = Json::array(), territories = Json::array(), bridges = Json::array();
    for (const BoardSource::Continent& continent : board.source.continents) {
        Json region{{"id", regions.size()}, {"name", continent.name}};
        if (board.source.isTranslated) region["translation"] = GetTranslationID(continent.name);
        region["bonus"] = continent.bonus;
        region["color"] = {Round(continent.color.r), Round(continent.color.g), Round(continent.color.b)};
        regions.push_back(region);
    }
    for (const Board::Territory& territory : board.territories) {
        Json entry{{"id", territory.source->id}, {"name", territory.source->name}};
        if (board.source.isTranslated) entry["translation"] = GetTranslationID(territory.source->name);
        entry["region"] = territory.source->continent;
        entry["card"] = territory.source->card + 1;
        entry["links"] = territory.links;
        entry["position"] = Vector(territory.center);
        if (territory.mirror) entry["mirror"] = Vector(territory.center + *territory.mirror);
        territories.push_back(entry);
    }
    for (const Board::Bridge& bridge : board.bridges)
        bridges.push_back({{"id", bridges.size()}, {"from", bridge.from}, {"to", bridge.to}});
    const Json description{{"id", board.source.id},    {"version", 1},     {"theme", board.source.theme},
                           {"regions", regions}, {"territories", territories}, {"bridges", bridges}};
    return description.dump(1) + "\n";
}
