/*
 * Turns a finished board and its row of the map table into the JSON text that the match reads.
 * WriteDescription gathers regions, territories and bridges, and Describe makes the entry of one
 * territory. Places stay in board units until they are multiplied by the zoom, so a place or
 * offset has to take it exactly once. Regions and bridges are numbered by their order, which
 * therefore has to match the order of the continents and of the board's labels.
 */
#include "BoardWriter.h"
#include "Silhouettes.h"
#include "engine/base/Json.h"
#include <algorithm>
#include <cmath>

// Adding 0.0 turns a negative zero into a plain one: -0.004 rounds to -0.0, which could otherwise
// be written with its sign.
static double Round(double value)
{
    return std::round(value * 100) / 100 + 0.0;
}
// The board's y becomes the third coordinate, with 0 between the two.
static Json Vector(glm::dvec2 point)
{
    return Json::List{Round(point.x), 0.0, Round(point.y)};
}
static Json Color(glm::vec3 color)
{
    return Json::List{color.r, color.g, color.b};
}

// "Northwest Territory" is common_northwestTerritory in the tables of names.
static std::string GetTranslationID(const std::string& name)
{
    std::string id = "common_";
    bool isUpper = false, isFirst = true;
    for (char letter : name) {
        if (letter == ' ') {
            isUpper = true;
            continue;
        }
        id += char(isUpper ? std::toupper(letter) : isFirst ? std::tolower(letter) : letter);
        isUpper = isFirst = false;
    }
    return id;
}

static Json Describe(const Board& board, const Board::Territory& territory, double zoom)
{
    const BoardSource::Territory& source = *territory.source;
    Json entry;
    entry["id"] = source.id;
    entry["name"] = source.name;
    if (board.source.isTranslated) entry["translation"] = GetTranslationID(source.name);
    entry["region"] = source.continent;
    entry["card"] = source.card + 1; // none is 0
    entry["links"] = Json::List(territory.links.begin(), territory.links.end());
    entry["position"] = Vector(territory.center * zoom);
    // The mirror is an offset from the middle, so the two are added before the zoom applies to
    // their sum.
    if (territory.mirror) entry["mirror"] = Vector((territory.center + *territory.mirror) * zoom);
    // Pieces stand before the middle and to both sides of it.
    const double away = std::min(territory.room * 0.6, 16.0) * zoom;
    // These are offsets from the position, not places. A room of 20 puts them 12 units away before
    // the zoom; from a room of about 26.7 on, the limit of 16 holds.
    entry["troops"] = Json::List{Vector({0, -away}), Vector({-away * 0.85, away / 2}), Vector({away * 0.85, away / 2})};
    const glm::ivec2 place = Silhouettes::GetPlace(source.id, int(board.territories.size()));
    entry["sprite"] =
        Json::Object{{"x", place.x}, {"y", place.y}, {"width", Silhouettes::size}, {"height", Silhouettes::size}};
    return entry;
}

std::string WriteDescription(const Board& board, const MapRow& map, double zoom)
{
    Json description;
    description["id"] = board.source.id;
    description["version"] = board.source.version;
    description["theme"] = board.source.theme.empty() ? map.theme : board.source.theme;
    description["scale"] = Json::Object{{"x", map.scale.x}, {"y", map.scale.y}};
    description["rotation"] = map.rotation;
    description["background"] = Color(map.background);
    description["camera"] = Color(map.camera);
    Json::List regions, territories, bridges;
    for (const BoardSource::Continent& continent : board.source.continents) {
        // Taken before the region is added, so the first one is 0; the label is looked up by the
        // same number.
        const int id = int(regions.size());
        Json& region = regions.emplace_back();
        region["id"] = id;
        region["name"] = continent.name;
        if (board.source.isTranslated) region["translation"] = GetTranslationID(continent.name);
        region["bonus"] = continent.bonus;
        region["color"] = Color(continent.color);
        region["label"] = Vector(board.labels[id] * zoom);
    }
    for (const Board::Territory& territory : board.territories) territories.push_back(Describe(board, territory, zoom));
    for (const Board::Bridge& bridge : board.bridges)
        bridges.push_back(Json::Object{{"id", bridges.size()}, {"from", bridge.from}, {"to", bridge.to}});
    description["regions"] = regions;
    description["territories"] = territories;
    description["inactives"] = Json::List(board.source.inactives.size(), Color(board.source.inactiveColor));
    description["bridges"] = bridges;
    description["shorelines"] = 1;
    return description.Write() + "\n";
}
