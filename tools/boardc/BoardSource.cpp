#include "BoardSource.h"
#include "SourceError.h"
#include <algorithm>
#include <filesystem>
#include <functional>
#include <toml++/toml.h>

// Reads one table of the source and complains about what it doesn't know.
class SourceTable {
public:
    SourceTable(const std::string& file, const toml::table& table) : _file(file), _table(table) {}

    int Line() const { return int(_table.source().begin.line); }
    [[noreturn]] void Fail(const std::string& what) const { throw SourceError(_file, Line(), what); }

    template <class T> void Get(std::string_view key, T& value)
    {
        if (const toml::node* node = Take(key)) value = Convert<T>(*node, key);
    }
    template <class T> void Need(std::string_view key, T& value)
    {
        if (!_table.contains(key)) Fail(fmt::format("\"{}\" is missing", key));
        Get(key, value);
    }
    void Each(std::string_view key, const std::function<void(SourceTable&)>& read)
    {
        const toml::node* node = Take(key);
        if (!node) return;
        if (!node->is_array()) Fail(fmt::format("\"{}\" is a list of tables", key));
        for (const toml::node& item : *node->as_array()) {
            if (!item.is_table()) throw SourceError(_file, int(item.source().begin.line), "a table { … } is missing");
            SourceTable table(_file, *item.as_table());
            read(table);
            table.Done();
        }
    }
    void Done() const
    {
        for (const auto& [key, node] : _table)
            if (std::ranges::find(_known, key.str()) == _known.end())
                throw SourceError(_file, int(node.source().begin.line), fmt::format("unknown key \"{}\"", key.str()));
    }

private:
    const toml::node* Take(std::string_view key)
    {
        _known.emplace_back(key);
        return _table.get(key);
    }

    template <class T> T Convert(const toml::node& node, std::string_view key) const
    {
        const auto fail = [&](const char* what) {
            throw SourceError(_file, int(node.source().begin.line), fmt::format("\"{}\" is {}", key, what));
        };
        if constexpr (std::is_same_v<T, glm::dvec2>) {
            const toml::array* pair = node.as_array();
            if (!pair || pair->size() != 2 || !(*pair)[0].is_number() || !(*pair)[1].is_number())
                fail("a pair of numbers");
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

    const std::string& _file;
    const toml::table& _table;
    std::vector<std::string> _known;
};

static glm::vec3 ReadColor(SourceTable& table)
{
    std::string text;
    table.Need("color", text);
    int red, green, blue;
    if (std::sscanf(text.c_str(), "#%02x%02x%02x", &red, &green, &blue) != 3) table.Fail("colors are written \"#rrggbb\"");
    return glm::vec3(red, green, blue) / 255.f;
}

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

static void ReadTerritory(SourceTable& item, BoardSource& board)
{
    BoardSource::Territory& territory = board.territories.emplace_back();
    territory.line = item.Line();
    territory.continent = int(board.continents.size()) - 1;
    item.Need("id", territory.id);
    item.Need("name", territory.name);
    item.Need("card", territory.card);
    item.Get("weight", territory.weight);
    glm::dvec2 at;
    item.Need("at", at);
    item.Get("also", territory.at);
    territory.at.insert(territory.at.begin(), at);
    std::vector<double> place;
    item.Get("place", place);
    if (place.size() == 2) territory.place = glm::dvec2(place[0], place[1]);
}

BoardSource BoardSource::Read(const std::string& path)
{
    toml::table parsed;
    try {
        parsed = toml::parse_file(path);
    } catch (const toml::parse_error& error) {
        throw SourceError(path, int(error.source().begin.line), std::string(error.description()));
    }

    BoardSource board;
    board.file = path;
    board.id = std::filesystem::path(path).stem().string();
    SourceTable table(board.file, parsed);
    table.Need("theme", board.theme);
    table.Need("coast", board.coast);
    table.Get("translated", board.isTranslated);
    table.Get("longitudes", board.longitudes);
    table.Get("latitudes", board.latitudes);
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
    board.land = ReadStrokes(table, "land");
    board.water = ReadStrokes(table, "water");
    board.mountains = ReadStrokes(table, "mountains");
    table.Get("around", board.around);
    table.Get("borders", board.borders);
    table.Each("continent", [&](SourceTable& item) {
        Continent& continent = board.continents.emplace_back();
        continent.line = item.Line();
        item.Need("name", continent.name);
        item.Need("bonus", continent.bonus);
        continent.color = ReadColor(item);
        item.Each("territories", [&](SourceTable& entry) { ReadTerritory(entry, board); });
    });
    table.Each("inactive", [&](SourceTable& item) {
        Inactive& inactive = board.inactives.emplace_back();
        inactive.line = item.Line();
        item.Need("at", inactive.at);
    });
    table.Each("sea", [&](SourceTable& item) {
        SeaLink& link = board.seaLinks.emplace_back();
        link.line = item.Line();
        item.Need("from", link.from);
        item.Need("to", link.to);
        item.Get("wraps", link.wraps);
    });
    std::vector<std::vector<std::string>> apart;
    table.Get("apart", apart);
    for (const auto& pair : apart) {
        if (pair.size() != 2) table.Fail("\"apart\" holds pairs of names");
        board.apart.emplace_back(pair[0], pair[1]);
    }
    table.Done();
    std::ranges::stable_sort(board.territories, {}, &Territory::id);
    return board;
}
