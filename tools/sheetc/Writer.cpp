/*
 * Generates the C++ code for the finished tables. Each table becomes a class whose constructor
 * fills its rows from constant arrays, one array a column, and whose accessors return rows by
 * their number. Header and Source build the two texts independently, so class name, row numbers
 * and the condition for FindReferences have to agree between them. The references have to be
 * resolved before, since the values of columns that hold rows are pasted in as row numbers.
 */
#include "Writer.h"
#include "Literals.h"
#include <algorithm>
#include <fmt/format.h>
#include <fstream>
#include <sstream>

namespace {
void Write(const std::filesystem::path& path, const std::string& text)
{
    std::ostringstream former;
    former << std::ifstream(path).rdbuf();
    // An absent file reads as empty, so without the check for existence an empty text would never
    // create its file.
    if (exists(path) && former.str() == text) return;
    create_directories(path.parent_path());
    std::ofstream(path) << text;
}

std::string ClassName(const Table& table)
{
    // Index 5 is the first letter after "Sheet": map becomes SheetMap.
    std::string name = "Sheet" + table.name;
    name[5] = char(std::toupper(name[5]));
    return name;
}

// An id without what a name can't hold.
std::string AccessorName(std::string id)
{
    std::erase_if(id, [](unsigned char letter) { return !std::isalnum(letter) && letter != '_'; });
    return id;
}

// Rows of texts are assigned in the generated FindReferences rather than in the constructor, where
// rows of GameData are.
bool IsLinkedLater(const Column& column)
{
    return column.holdsRows && column.table.starts_with("texts.");
}

std::string Header(const Table& table)
{
    std::string text = fmt::format("#pragma once\n"
                                   "#include \"data/{0}.h\"\n"
                                   "#include \"data/NeoSheet.h\"\n\n"
                                   "namespace {1}Types {{\n"
                                   "class {2} : public NeoSheet<{0}> {{\n"
                                   "public:\n"
                                   "    {2}();\n",
                                   table.rowClass, table.registry, ClassName(table));
    if (std::ranges::any_of(table.columns, IsLinkedLater)) text += "    void FindReferences() override;\n";
    // The number is the id's position in the table, which is also its index in the column arrays.
    for (std::size_t i = 0; table.hasAccessors && i < table.ids.size(); ++i)
        text += fmt::format("    const {}* {}() const {{ return Row({}); }}\n", table.rowClass,
                            AccessorName(table.ids[i]), i);
    return text + "};\n}\n";
}

std::string Values(const Column& column)
{
    // The arrays of a list column come first, as the values refer to them by name.
    std::string text = column.lists + fmt::format("constexpr {} {}Column[] = {{\n", column.type, column.name);
    for (const std::string& value : column.values) text += "    " + value + ",\n";
    return text + "};\n";
}

// How a row gets its value: the value itself, or the row of another table that stands at that place.
std::string Assignment(const Column& column)
{
    std::string value = column.name + "Column[i]";
    // substr drops "texts.": a column Name of texts.copy gives
    // TranslationData::copy().Item(NameColumn[i]).
    if (IsLinkedLater(column))
        value = fmt::format("TranslationData::{}().Item({})", column.table.substr(6), value);
    else if (column.holdsRows)
        value = fmt::format("GameData::{}().Item({})", column.table, value);
    // A column whose name starts with Set calls a method of the row; others assign a member.
    if (column.name.starts_with("Set")) return fmt::format("        _data[i].{}({});\n", column.name, value);
    return fmt::format("        _data[i].{} = {};\n", column.name, value);
}

std::string Source(const Table& table)
{
    std::string name = ClassName(table), values, fill, link;
    // A copy, because the ids are put in front as a column of their own, which the table itself
    // shouldn't get.
    std::vector<Column> columns = table.columns;
    if (!table.ids.empty()) columns.insert(columns.begin(), {"id", "const char*"});
    for (const std::string& id : table.ids) columns[0].values.push_back(TextLiteral(id));
    for (const Column& column : columns) {
        values += Values(column);
        (IsLinkedLater(column) ? link : fill) += Assignment(column);
    }
    // A table without rows gets an empty body, as it has no arrays to loop over.
    auto loop = [](const std::string& body) {
        return body.empty() ? "{\n}\n" : "{\n    for (int i = 0; i < _count; ++i) {\n" + body + "    }\n}\n";
    };

    std::string text = fmt::format("#include \"{}Types/{}.h\"\n", table.registry, name);
    if (std::ranges::any_of(table.columns, &Column::holdsRows))
        text += "#include \"data/GameData.h\"\n#include \"data/TranslationData.h\"\n";
    text += fmt::format("\nusing namespace std::literals;\n\nnamespace {}Types {{\nnamespace {{\n{}}}\n\n",
                        table.registry, values);
    text += fmt::format("{0}::{0}() : NeoSheet({1})\n{2}", name, table.ids.size(), loop(fill));
    // Holds under the same condition as the declaration in Header, since the added id column is
    // never linked later.
    if (!link.empty()) text += fmt::format("\nvoid {}::FindReferences()\n{}", name, loop(link));
    return text + "}\n";
}
} // namespace

void WriteTable(const Table& table, const std::filesystem::path& folder)
{
    auto file = folder / (table.registry + "Types") / ClassName(table);
    Write(file.string() + ".h", Header(table));
    Write(file.string() + ".cpp", Source(table));
}

void WriteAccessors(const std::vector<Table>& tables, const std::filesystem::path& folder)
{
    std::string text;
    for (const Table& table : tables) {
        // Such a table has no accessors that could be listed.
        if (!table.hasAccessors || table.ids.empty()) continue;
        text += fmt::format("{{\n    using Sheet = {}Types::{};\n    ReadAll<Sheet>({}::{}(), {{\n", table.registry,
                            ClassName(table), table.registry, table.name);
        for (const std::string& id : table.ids) text += "        &Sheet::" + AccessorName(id) + ",\n";
        text += "    });\n}\n";
    }
    Write(folder / "Accessors.inc", text);
}
