/*
 * Reads a board's TOML file into a BoardSource and stops with a SourceError, which names the
 * place, at the first thing that doesn't fit. Parse first merges the file into the base it names,
 * so that the rest sees one whole table. Read then takes that table apart through SourceTable,
 * which remembers the keys it was asked for and reports the others once Done is called. Continents
 * are read before the territories inside them, because a territory starts from what its continent
 * has built. At the end the territories are sorted so that each one's index is its id.
 */
#include "BoardSource.h"
#include "SourceError.h"
#include "engine/base/Color.h"
#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <functional>
#include <sstream>
#include <toml++/toml.h>

// The place as path:line, as errors show it. The path is left empty when the node carries none.
static std::string GetPlace(const toml::node& node)
{
    return fmt::format("{}:{}", node.source().path ? *node.source().path : "", node.source().begin.line);
}

// Reads one table of the source and complains about what it doesn't know.
class SourceTable {
public:
    explicit SourceTable(const toml::table& table) : _table(table) {}

    std::string Where() const { return GetPlace(_table); }
    // Names the line where the table begins; errors about one value use that value's own line
    // instead.
    [[noreturn]] void Fail(const std::string& what) const { throw SourceError(Where(), what); }

    // A missing key leaves the value untouched, so whatever the caller put there beforehand is the
    // default. A list that is present replaces the default list as a whole, because Convert builds
    // a new one.
    template <class T> void Get(std::string_view key, T& value)
    {
        if (const toml::node* node = Take(key)) value = Convert<T>(*node, key);
    }
    template <class T> void Need(std::string_view key, T& value)
    {
        if (!_table.contains(key)) Fail(fmt::format("\"{}\" is missing", key));
        Get(key, value);
    }
    // One of a few words; none takes away what a continent has.
    void GetWord(std::string_view key, std::string& value, std::initializer_list<std::string_view> words)
    {
        // Without the key the value stays as it came, such as the word a territory took over from
        // its continent.
        if (!_table.contains(key)) return;
        Get(key, value);
        // Cleared before the check below, which lets an empty value pass although "none" isn't
        // among the words.
        if (value == "none") value.clear();
        if (!value.empty() && std::ranges::find(words, value) == words.end())
            throw SourceError(GetPlace(*_table.get(key)),
                              fmt::format("\"{}\" is one of: {}, none", key, fmt::join(words, ", ")));
    }
    // Has and HasNumber only look and don't mark the key as known. A key that is merely tested
    // still counts as unknown in Done until one of the reading methods takes it.
    bool Has(std::string_view key) const { return _table.contains(key); }
    bool HasNumber(std::string_view key) const { return _table.contains(key) && _table.get(key)->is_number(); }
    // Gives each table of the list its own SourceTable, with its own known keys, and checks it as
    // soon as the callback returns. So the callback must ask for all keys an item may have, and
    // must not keep the reference. A missing list means no calls.
    void Each(std::string_view key, const std::function<void(SourceTable&)>& read)
    {
        const toml::node* node = Take(key);
        if (!node) return;
        if (!node->is_array()) Fail(fmt::format("\"{}\" is a list of tables", key));
        for (const toml::node& item : *node->as_array()) {
            if (!item.is_table()) throw SourceError(GetPlace(item), "a table { … } is missing");
            SourceTable table(*item.as_table());
            read(table);
            table.Done();
        }
    }
    // Call it after the last key was read: a key that hasn't been asked for by then is reported as
    // unknown.
    void Done() const
    {
        for (const auto& [key, node] : _table)
            if (std::ranges::find(_known, key.str()) == _known.end())
                throw SourceError(GetPlace(node), fmt::format("unknown key \"{}\"", key.str()));
    }

private:
    const toml::node* Take(std::string_view key)
    {
        // Noted even if the table lacks the key, since being asked for is what makes a key known.
        _known.emplace_back(key);
        return _table.get(key);
    }

    // Turns a node into a pair, a list or a single value, chosen by the type at compile time.
    // Lists call it again for their items, so a list of lists of strings or a line of points needs
    // no code of its own.
    template <class T> T Convert(const toml::node& node, std::string_view key) const
    {
        // Always throws, so the code after a call to it can rely on the check having passed.
        const auto fail = [&](const char* what) {
            throw SourceError(GetPlace(node), fmt::format("\"{}\" is {}", key, what));
        };
        // Stands before the list case because glm::dvec2 has a value_type too and would be taken
        // for a list. Whole numbers are fine here: [3, 4.5] becomes (3.0, 4.5).
        if constexpr (std::is_same_v<T, glm::dvec2>) {
            const toml::array* pair = node.as_array();
            if (!pair || pair->size() != 2 || !(*pair)[0].is_number() || !(*pair)[1].is_number())
                fail("a pair of numbers");
            // std::string is kept out of the list case below for the same reason: its value_type
            // is char.
            return {*(*pair)[0].template value<double>(), *(*pair)[1].template value<double>()};
        } else if constexpr (requires { typename T::value_type; } && !std::is_same_v<T, std::string>) {
            const toml::array* list = node.as_array();
            if (!list) fail("a list");
            T values;
            for (const toml::node& item : *list) values.push_back(Convert<typename T::value_type>(item, key));
            return values;
        } else {
            const auto value = node.value<T>();
            if (!value) fail("of another kind");
            return *value;
        }
    }

    // Only a reference: the parsed table has to outlive this reader.
    const toml::table& _table;
    std::vector<std::string> _known;
};

static glm::vec3 ReadColor(const SourceTable& table, const std::string& text)
{
    const std::optional<glm::vec4> color = Color::Read(text);
    if (!color) table.Fail("colors are written \"#rrggbb\"");
    return glm::vec3(*color);
}

// Each stroke needs a line; without a width it keeps the one that Stroke starts with. A missing
// key gives an empty list.
static std::vector<BoardSource::Stroke> ReadStrokes(SourceTable& table, std::string_view key)
{
    std::vector<BoardSource::Stroke> strokes;
    table.Each(key, [&](SourceTable& item) {
        BoardSource::Stroke& stroke = strokes.emplace_back();
        item.Need("line", stroke.line);
        item.Get("width", stroke.width);
    });
    return strokes;
}

static BoardSource::Pairs ReadPairs(SourceTable& table, std::string_view key)
{
    std::vector<std::vector<std::string>> lists;
    table.Get(key, lists);
    BoardSource::Pairs pairs;
    for (const auto& list : lists) {
        if (list.size() != 2) table.Fail(fmt::format("\"{}\" holds pairs of names", key));
        pairs.emplace_back(list[0], list[1]);
    }
    return pairs;
}

// Changes only what the table mentions, so the caller can pass in a copy of the continent's values
// and have a territory override some of them.
static void ReadBuilt(SourceTable& table, BoardSource::Built& built)
{
    // "houses" is either a number or a word. 0.5 sets the density to 0.5 and means an old town; 0
    // takes away the houses that came from the continent.
    if (table.HasNumber("houses")) {
        table.Get("houses", built.density);
        built.houses = built.density > 0 ? "old town" : "";
    } else {
        table.GetWord("houses", built.houses,
                      {"old town", "village", "city", "high-rises", "ruins", "graves", "domes", "solar field"});
    }
    table.GetWord(
        "middle", built.middle,
        {"square", "well", "fountain", "statue", "church", "tower", "keep", "pagoda", "carpet", "pad", "crater"});
    table.GetWord("floor", built.floor,
                  {"tiles", "boards", "grating", "slabs", "court", "track", "fields", "terraces", "sand"});
    table.GetWord("inside", built.inside,
                  {"beds", "cells", "tables", "benches", "shelves", "crates", "stairs", "pillars", "stalls", "cars"});
    table.GetWord("ways", built.ways, {"roads", "tubes", "corridors"});
    table.Get("trees", built.trees);
    table.Get("craters", built.craters);
}

// The parts of a text between its commas.
static std::vector<std::string> Split(const std::string& text)
{
    std::vector<std::string> parts;
    std::istringstream words(text);
    // Blanks before a part are skipped, those inside it stay: "a, b c" gives "a" and "b c". An
    // empty text gives no parts, and a comma at the end adds none.
    for (std::string part; std::getline(words >> std::ws, part, ',');) parts.push_back(part);
    return parts;
}

// Must run while the territory's continent is the last one in the board and has its own built
// values read already, as both are taken from there.
static void ReadTerritory(SourceTable& item, BoardSource& board)
{
    BoardSource::Territory& territory = board.territories.emplace_back();
    territory.where = item.Where();
    territory.continent = int(board.continents.size()) - 1;
    item.Need("id", territory.id);
    item.Need("name", territory.name);
    item.Need("card", territory.card);
    item.Get("weight", territory.weight);
    item.Get("outline", territory.outline);
    if (territory.outline.size() == 2) { // a box between two corners
        const glm::dvec2 a = territory.outline[0], b = territory.outline[1];
        // The corners go round the box: (0, 0) and (4, 2) become (0, 0), (4, 0), (4, 2), (0, 2).
        territory.outline = {a, {b.x, a.y}, b, {a.x, b.y}};
    }
    std::string provinces;
    item.Get("provinces", provinces);
    territory.provinces = Split(provinces);
    // A territory with an outline counts as a province under its own name, so it needs no "at"
    // either.
    if (!territory.outline.empty()) territory.provinces.push_back(territory.name);
    item.Get("also", territory.at);
    glm::dvec2 at;
    // Without provinces a point is the only thing that tells where the territory lies, so then it
    // is required.
    if (territory.provinces.empty() || item.Has("at")) {
        item.Need("at", at);
        // Put in front, so that "at" comes first and the points of "also" follow it.
        territory.at.insert(territory.at.begin(), at);
    }
    std::vector<double> place;
    item.Get("place", place);
    if (place.size() == 2) territory.place = glm::dvec2(place[0], place[1]);
    territory.built = board.continents.back().built;
    ReadBuilt(item, territory.built);
}

// What a board says replaces what its base says, but "more_" lists are added, and continents are changed one by one.
static void Change(toml::table& base, toml::table& board)
{
    for (auto&& [key, value] : board) {
        const std::string name(key.str());
        // "more_land" is added to the end of the base's "land": 3 strokes there and 2 here make 5.
        // If the base has no such list, the key is copied under its full name, and Read later
        // reports it as unknown.
        toml::array* list = name.starts_with("more_") ? base[name.substr(5)].as_array() : nullptr;
        toml::array *continents = value.as_array(), *former = base[name].as_array();
        if (list && continents) {
            for (toml::node& item : *continents) item.visit([&](auto& node) { list->push_back(std::move(node)); });
        } else if (name == "continent" && continents && former) {
            // Continents are matched by position, not by name. If the second table here holds just
            // a color, the base's second continent gets that color and keeps its territories;
            // "more_territories" would add to them.
            for (size_t i = 0; i < std::min(continents->size(), former->size()); i++)
                Change(*former->get(i)->as_table(), *continents->get(i)->as_table());
        } else {
            value.visit([&](auto& node) { base.insert_or_assign(name, std::move(node)); });
        }
    }
}

static toml::table Parse(const std::filesystem::path& path)
{
    try {
        toml::table board = toml::parse_file(path.string());
        const auto base = board["base"].value<std::string>();
        if (!base) return board;
        // The base is looked up beside the file that names it, and may have a base itself. The
        // furthest base is therefore complete before anything is changed on top of it.
        toml::table whole = Parse(path.parent_path() / (*base + ".toml"));
        // Otherwise the key would be copied into the merged table, where Read doesn't know it.
        board.erase("base");
        Change(whole, board);
        return whole;
    } catch (const toml::parse_error& error) {
        throw SourceError(fmt::format("{}:{}", path.string(), error.source().begin.line),
                          std::string(error.description()));
    }
}

BoardSource BoardSource::Read(const std::string& path)
{
    const toml::table parsed = Parse(path);
    BoardSource board;
    board.where = path + ":1";
    board.id = std::filesystem::path(path).stem().string();
    SourceTable table(parsed);
    table.Get("coast", board.coast);
    table.Get("theme", board.theme);
    table.Get("version", board.version);
    table.Get("translated", board.isTranslated);
    table.Get("longitudes", board.longitudes);
    table.Get("latitudes", board.latitudes);
    // The other globe keys are asked for only along with "center"; without it they are reported as
    // unknown.
    if (table.Has("center")) {
        Globe globe;
        table.Get("center", globe.center);
        table.Get("stretch", globe.stretch);
        table.Get("turn", globe.turn);
        table.Get("even", globe.even);
        table.Get("scale", globe.scale);
        table.Get("move", globe.move);
        board.globe = globe;
    }
    std::string leaveOut;
    table.Get("leave_out", leaveOut);
    board.leaveOut = Split(leaveOut);
    std::string lakes;
    table.Get("lakes", lakes);
    board.lakes = Split(lakes);
    table.Each("swell", [&](SourceTable& item) {
        Swell& swell = board.swells.emplace_back();
        item.Need("at", swell.at);
        item.Need("radius", swell.radius);
        item.Need("by", swell.by);
    });
    table.Each("islands", [&](SourceTable& item) {
        Islands& islands = board.islands.emplace_back();
        item.Need("at", islands.at);
        item.Need("radius", islands.radius);
        item.Get("by", islands.by);
        item.Get("move", islands.move);
    });
    std::vector<std::string> sea{"#082A46", "#0D456A", "#3C9EBC"};
    table.Get("sea_colors", sea);
    for (const std::string& color : sea) board.sea.push_back(ReadColor(table, color));
    // A board's own list replaces all three defaults, so it can't give just one colour.
    if (sea.size() != 3) table.Fail("the sea has three colours: far out, open, at the coast");
    const std::vector<Stroke> compass = ReadStrokes(table, "compass");
    // Read as a list like the other strokes, but only the first one is used.
    if (!compass.empty()) board.compass = compass[0];
    board.land = ReadStrokes(table, "land");
    board.water = ReadStrokes(table, "water");
    board.docks = ReadStrokes(table, "docks");
    board.slipways = ReadStrokes(table, "slipways");
    board.stoneBridges = ReadStrokes(table, "bridges");
    board.boats = ReadStrokes(table, "boats");
    board.mountains = ReadStrokes(table, "mountains");
    board.ramparts = ReadStrokes(table, "ramparts");
    board.gates = ReadStrokes(table, "gates");
    board.roads = ReadStrokes(table, "roads");
    board.lamps = ReadStrokes(table, "lamps");
    table.Each("walls", [&](SourceTable& item) {
        Wall& wall = board.walls.emplace_back();
        item.Need("line", wall.line);
        item.Get("width", wall.width);
        item.Get("gates", wall.gates);
    });
    table.Get("wild", board.wild);
    table.Get("around", board.around);
    table.Get("borders", board.borders);
    table.Each("continent", [&](SourceTable& item) {
        Continent& continent = board.continents.emplace_back();
        continent.where = item.Where();
        item.Need("name", continent.name);
        item.Need("bonus", continent.bonus);
        // Has to come before the territories, which copy these values when they are read.
        ReadBuilt(item, continent.built);
        std::string color;
        item.Need("color", color);
        continent.color = ReadColor(item, color);
        item.Each("territories", [&](SourceTable& entry) { ReadTerritory(entry, board); });
    });
    table.Each("inactive", [&](SourceTable& item) {
        Inactive& inactive = board.inactives.emplace_back();
        inactive.where = item.Where();
        item.Get("at", inactive.at);
        // An entry that names no points of its own stands for the neighbours.
        inactive.areNeighbours = inactive.at.empty();
        ReadBuilt(item, inactive.built);
    });
    // Boats add one more entry, which no table in the source stands for, so it carries the board's
    // own place.
    if (!board.boats.empty()) board.inactives.push_back({board.where, {}, {}});
    std::string inactiveColor = "#3F4D56";
    table.Get("inactive_color", inactiveColor);
    board.inactiveColor = ReadColor(table, inactiveColor);
    std::string lampColor = "#FFDB6B";
    table.Get("lamp_color", lampColor);
    board.lampColor = ReadColor(table, lampColor);
    table.Each("sea", [&](SourceTable& item) {
        SeaLink& link = board.seaLinks.emplace_back();
        link.where = item.Where();
        item.Need("from", link.from);
        item.Need("to", link.to);
        item.Get("wraps", link.wraps);
    });
    board.apart = ReadPairs(table, "apart");
    board.unspaced = ReadPairs(table, "unspaced");
    table.Get("spacing", board.spacing);
    // Comes after the last key read above; a new key has to be read before this line.
    table.Done();
    // Stable, so that of two territories with the same id the later one in the source is the one
    // complained about.
    std::ranges::stable_sort(board.territories, {}, &Territory::id);
    // With the ids 0, 1, 1, 3 the check stops at index 2, where it finds 1: either 2 is missing or
    // 1 stands twice.
    for (int i = 0; i < int(board.territories.size()); i++)
        if (board.territories[i].id != i)
            throw SourceError(board.territories[i].where,
                              fmt::format("ids count from 0; {} is missing or {} stands twice", i, i - 1));
    return board;
}
