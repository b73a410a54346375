/*
 * Turns a parsed sheet into columns of C++ literals that can be pasted into a source file. Kind
 * parses what [columns] says; SheetReader does all its work in its constructor, first collecting
 * the rows, then reading them column by column. Value i of a column belongs to id i of the table.
 * The rows hold pointers into the parsed sheet, so that has to live until the reader is done,
 * while the columns hold strings of their own. References to other tables stay ids until
 * FindReferences runs, which needs all tables to be read by then.
 */
#include "Sheets.h"
#include "Literals.h"
#include "TomlFile.h"
#include <algorithm>
#include <fmt/format.h>
#include <map>

namespace {
// Part returns a reference to this for an absent section, and the reader keeps such a reference as
// _default, so a local table wouldn't do.
const toml::table empty;

// What a column holds: "text", "int", "float", "flag", "color", "point", "vector", a list of these ("int list"), the
// row or the id of a table ("row of map", "id of texts.copy", "id list of mapPack"), a "note" for the sheet's readers
// only, or a C++ enumeration.
struct Kind {
    std::string value, table;
    bool isList = false;

    // Cuts off the table first, then the list: "id list of mapPack" gives the table mapPack,
    // isList and the value id, while "int" leaves the table empty.
    explicit Kind(std::string text)
    {
        if (auto of = text.find(" of "); of != text.npos) {
            table = text.substr(of + 4);
            text.resize(of);
        }
        isList = text.ends_with(" list");
        value = isList ? text.substr(0, text.size() - 5) : text;
    }
    bool IsText() const { return value == "text" || value == "id" || value == "row" || value == "note"; }
    bool IsNumbers() const { return value == "color" || value == "point" || value == "vector"; }
    std::string CppType() const
    {
        static const std::map<std::string, std::string> types = {
            {"text", "const char*"}, {"id", "const char*"},  {"row", "int"},
            {"int", "int"},          {"float", "float"},     {"flag", "bool"},
            {"color", "glm::vec4"},  {"point", "glm::vec2"}, {"vector", "glm::vec3"},
        };
        // A kind that isn't in the map, such as an enumeration, is its own C++ type.
        auto type = types.find(value);
        return type == types.end() ? value : type->second;
    }
};

std::string FloatLiteral(const toml::node& value)
{
    // The suffix f needs a point or an exponent before it: 2 becomes 2.0f, 0.25 becomes 0.25f and
    // 1e-05 becomes 1e-05f.
    std::string number = fmt::format("{}", value.value_or(0.0));
    return number + (number.find_first_of(".e") == number.npos ? ".0f" : "f");
}

// Takes two hexadecimal digits a channel: ff8000 gives {0xff / 255.0f, 0x80 / 255.0f, 0x00 /
// 255.0f, 1.0f}. Only six digits get the 1.0f added; eight bring a fourth channel themselves.
std::string ColorLiteral(std::string_view digits)
{
    std::string numbers;
    for (std::size_t i = 0; i + 1 < digits.size(); i += 2)
        numbers += fmt::format("{}0x{} / 255.0f", i ? ", " : "", digits.substr(i, 2));
    return "{" + numbers + (digits.size() == 6 ? ", 1.0f}" : "}");
}

class SheetReader {
public:
    SheetReader(const toml::table& sheet, Table& table, Problems& problems)
        : _table(table), _problems(problems), _default(Part(sheet, "default"))
    {
        // The kinds have to be there before the rows, as Add matches listed values to columns by
        // their position.
        for (const TomlEntry& entry : InOrder(Part(sheet, "columns")))
            _kinds.emplace_back(entry.key, Kind(entry.value->value_or(std::string())));
        for (const TomlEntry& entry : InOrder(Part(sheet, "rows"))) Add(entry);
        // [[rows]] is an array and no table, so the loop above finds nothing in it. Ids may repeat
        // here.
        if (const toml::array* rows = sheet["rows"].as_array())
            for (const toml::node& row : *rows) Add({row.at_path("id").value_or(std::string()), &row, row.source()});
        // A table without rows gets no columns either. Its ids may still come from the texts, and
        // columns read here would then be too short.
        if (_rows.empty()) return;
        for (const auto& [name, kind] : _kinds)
            if (kind.value != "note") _table.columns.push_back(ReadColumn(name, kind));
    }

private:
    using Row = std::map<std::string, const toml::node*>;

    static const toml::table& Part(const toml::table& sheet, std::string_view name)
    {
        const toml::table* part = sheet[name].as_table();
        return part ? *part : empty;
    }

    // A row's own values win over those of the row it is like, and these over the defaults. With a
    // = 1 in the row, a = 2 and b = 3 in the other and the defaults b = 5 and c = 7, the row ends
    // up with a = 1, b = 3 and c = 7.
    void Add(const TomlEntry& entry)
    {
        Row row;
        if (const toml::table* values = entry.value->as_table()) {
            for (const auto& [key, value] : *values) row[std::string(key.str())] = &value;
        } else if (const toml::array* list = entry.value->as_array()) {
            if (list->size() > _kinds.size())
                _problems.Add(entry.place, entry.key + " has more values than there are columns");
            // A short list is fine: the columns it doesn't reach are left to like and the
            // defaults.
            for (std::size_t i = 0; i < std::min(list->size(), _kinds.size()); ++i) row[_kinds[i].first] = list->get(i);
        } else if (!_kinds.empty()) {
            row[_kinds.front().first] = entry.value;
        }
        // The id of [[rows]] stands among the values and would be reported below as an unknown
        // column.
        row.erase("id");
        // Finds only rows that were added before, and the first of these if an id repeats. merge
        // moves entries out of its source, so it gets a copy to leave the other row whole.
        if (auto like = row.extract("like")) {
            auto other = std::ranges::find(_table.ids, like.mapped()->value_or(std::string()));
            if (other == _table.ids.end())
                _problems.Add(like.mapped()->source(), "there is no such row above");
            else
                row.merge(Row(_rows[std::size_t(other - _table.ids.begin())].first));
        }
        for (const auto& [key, value] : _default) row.try_emplace(std::string(key.str()), &value);
        for (const auto& [name, value] : row)
            if (std::ranges::none_of(_kinds, [&](const auto& kind) { return kind.first == name; }))
                _problems.Add(value->source(), "there is no column " + name);
        // Both lists grow together, so that one index serves for the id and the values of a row.
        _table.ids.push_back(entry.key);
        _rows.push_back({std::move(row), entry.place});
    }

    Column ReadColumn(const std::string& name, const Kind& kind)
    {
        std::string type = kind.CppType();
        Column column{name, type};
        column.table = kind.table;
        column.holdsRows = kind.value == "row";
        if (kind.isList) column.type = "std::span<const " + (kind.IsText() ? "std::string_view" : type) + ">";
        for (std::size_t i = 0; i < _rows.size(); ++i) {
            auto value = _rows[i].first.find(name);
            const toml::node* node = value == _rows[i].first.end() ? nullptr : value->second;
            column.values.push_back(kind.isList ? ReadList(node, kind, column, i) : ReadValue(node, kind, column, i));
        }
        return column;
    }

    std::string ReadList(const toml::node* node, const Kind& kind, Column& column, std::size_t row)
    {
        std::vector<const toml::node*> items; // a value alone is a list of one
        if (const toml::array* list = node ? node->as_array() : nullptr)
            for (const toml::node& item : *list) items.push_back(&item);
        else if (node)
            items.push_back(node);
        // C++ has no arrays of length zero, so an empty or absent list becomes an empty span.
        if (items.empty()) return "{}";
        // The row's number keeps the arrays of a column apart: row 3 of a column Maps gets Maps3.
        std::string name = column.name + std::to_string(row), values;
        for (const toml::node* item : items)
            values += (values.empty() ? "" : ", ") + ReadValue(item, kind, column, row) + (kind.IsText() ? "sv" : "");
        column.lists += fmt::format("constexpr {} {}[] = {{{}}};\n",
                                    kind.IsText() ? "std::string_view" : kind.CppType(), name, values);
        return name;
    }

    std::string ReadValue(const toml::node* node, const Kind& kind, Column& column, std::size_t row)
    {
        // An absent value is recorded too, with an empty id and the place of its row. So a column
        // without lists has exactly one reference a row, which FindReferences relies on when it
        // swaps ids for places.
        if (!kind.table.empty()) {
            std::string id = node ? Text(*node, row) : "";
            column.references.push_back({id, node ? node->source() : _rows[row].second});
            return TextLiteral(id);
        }
        if (kind.IsText()) return TextLiteral(node ? Text(*node, row) : "");
        // Empty braces give zero, false or a null vector, whatever the column's type.
        if (!node) return "{}";
        if (kind.value == "int" && node->is_integer()) return std::to_string(node->value_or(0));
        // A float may be written as 2 or 2.5, whereas an int column takes whole numbers only.
        if (kind.value == "float" && node->is_number()) return FloatLiteral(*node);
        if (kind.value == "flag" && node->is_boolean()) return node->value_or(false) ? "true" : "false";
        if (kind.value == "color" && node->is_string()) return ColorLiteral(node->value_or(std::string()));
        if (kind.IsNumbers() && node->is_array()) {
            std::string numbers;
            for (const toml::node& number : *node->as_array())
                numbers += (numbers.empty() ? "" : ", ") + FloatLiteral(number);
            return "{" + numbers + "}";
        }
        if (kind.value.find("::") != kind.value.npos && node->is_string())
            return kind.value + "::" + node->value_or(std::string());
        // The braces merely fill the gap so that reading goes on and further problems are found in
        // the same run.
        _problems.Add(node->source(), column.name + " is no " + kind.value);
        return "{}";
    }

    // With {column} replaced.
    std::string Text(const toml::node& node, std::size_t row)
    {
        if (!node.is_string()) _problems.Add(node.source(), "a text stands in quotation marks");
        std::string text = node.value_or(std::string());
        // In the row dust, "maps/{id}.tga" becomes "maps/dust.tga".
        for (std::size_t start = 0; (start = text.find('{', start)) != text.npos;) {
            std::string name = text.substr(start + 1, text.find('}', start) - start - 1);
            auto value = _rows[row].first.find(name);
            if (name != "id" && value == _rows[row].first.end()) {
                _problems.Add(node.source(), "there is no column " + name);
                return text;
            }
            // The other column's text has its own placeholders replaced before it goes in, so
            // start can skip it and braces in it aren't read twice.
            std::string by = name == "id" ? _table.ids[row] : Text(*value->second, row);
            text.replace(start, name.size() + 2, by);
            start += by.size();
        }
        return text;
    }

    Table& _table;
    Problems& _problems;
    const toml::table& _default;
    std::vector<std::pair<std::string, Kind>> _kinds;
    std::vector<std::pair<Row, toml::source_region>> _rows;
};
} // namespace

toml::table ReadSheet(const std::filesystem::path& file, Table& table, Problems& problems)
{
    toml::table sheet = ReadToml(file, problems);
    table.rowClass = sheet["row"].value_or(table.rowClass);
    table.hasAccessors = sheet["accessors"].value_or(true);
    SheetReader(sheet, table, problems);
    return sheet;
}

void FindReferences(std::vector<Table>& tables, Problems& problems)
{
    std::map<std::string, std::map<std::string, int>> places;
    for (const Table& table : tables) {
        // Texts are filed as "texts.copy", the way columns name them. If an id repeats, its first
        // row counts.
        auto& ids = places[(table.registry == "TranslationData" ? "texts." : "") + table.name];
        for (std::size_t i = 0; i < table.ids.size(); ++i) ids.try_emplace(table.ids[i], int(i));
    }
    for (Table& table : tables)
        for (Column& column : table.columns) {
            if (column.table.empty()) continue;
            const auto& ids = places[column.table];
            // An empty id means no reference. Ids of a table that has no named rows, or isn't
            // known at all, aren't checked.
            for (const auto& [id, place] : column.references)
                if (!id.empty() && !ids.empty() && !ids.contains(id))
                    problems.Add(place, column.table + " has no row " + id);
            if (!column.holdsRows) continue;
            for (std::size_t i = 0; i < column.values.size(); ++i) {
                // The value was the id as a literal and becomes the row's number, with -1 for
                // none.
                auto found = ids.find(column.references[i].id);
                column.values[i] = std::to_string(found == ids.end() ? -1 : found->second);
            }
        }
}
