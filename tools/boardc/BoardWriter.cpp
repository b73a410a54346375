#include "BoardWriter.h"
#include "Silhouettes.h"
#include <algorithm>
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

static Json Color(glm::vec3 color) { return {Round(color.r), Round(color.g), Round(color.b)}; }

std::string WriteDescription(const Board& board, const MapRow& map)
{
    const bool isTranslated = board.source.isTranslated;
    Json regions = Json::array(), territories = Json::array(), bridges = Json::array();
    for (const BoardSource::Continent& continent : board.source.continents) {
        Json region{{"id", regions.size()}, {"name", continent.name}};
        if (isTranslated) region["translation"] = GetTranslationID(continent.name);
        region["bonus"] = continent.bonus;
        region["color"] = Color(continent.color);
        region["label"] = Vector(board.GetMiddle(int(regions.size())));
        regions.push_back(region);
    }
    for (const Board::Territory& territory : board.territories) {
        Json entry{{"id", territory.source->id}, {"name", territory.source->name}};
        if (isTranslated) entry["translation"] = GetTranslationID(territory.source->name);
        entry["region"] = territory.source->continent;
        entry["card"] = territory.source->card + 1;
        entry["links"] = territory.links;
        entry["position"] = Vector(territory.center);
        if (territory.mirror) entry["mirror"] = Vector(territory.center + *territory.mirror);
        // Pieces stand before the middle and to both sides of it.
        const double away = std::min(territory.room * 0.6, 16.0);
        entry["troops"] = {Vector({0, -away}), Vector({-away, away / 2}), Vector({away, away / 2})};
        entry["sprite"] = Silhouettes::GetPlace(territory.source->id, int(board.territories.size()));
        territories.push_back(entry);
    }
    for (const Board::Bridge& bridge : board.bridges)
        bridges.push_back({{"id", bridges.size()}, {"from", bridge.from}, {"to", bridge.to}});
    Json description{{"id", board.source.id}, {"version", 1}, {"theme", map.theme}};
    description["scale"] = {map.scale.x, map.scale.y};
    description["rotation"] = map.rotation;
    description["background"] = Color(map.background);
    description["camera"] = Color(map.camera);
    description["regions"] = regions;
    description["territories"] = territories;
    description["inactives"] = board.source.inactives.size();
    description["bridges"] = bridges;
    return description.dump(1) + "\n";
}
