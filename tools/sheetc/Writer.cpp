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
    if (exists(path) && former.str() == text) return;
    create_directories(path.parent_path());
    std::ofstream(path) << text;
}

std::string ClassName(const Table& table)
{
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
    for (std::size_t i = 0; i < table.ids.size(); ++i)
        text += fmt::format("    const {}* {}() const {{ return Row({}); }}\n", table.rowClass,
                            AccessorName(table.ids[i]), i);
    return text + "};\n}\n";
}

std::string Source(const Table& table)
{
    std::string name = ClassName(table), fill;
    std::string text =
        fmt::format("#include \"{0}Types/{1}.h\"\n\nnamespace {0}Types {{\nnamespace {{\n", table.registry, name);
    Column ids{"id", "const char*", {}};
    for (const std::string& id : table.ids) ids.values.push_back(TextLiteral(id));
    auto add = [&](const Column& column) {
        text += fmt::format("constexpr {} {}Column[] = {{\n", column.type, column.name);
        for (const std::string& value : column.values) text += "    " + value + ",\n";
        text += "};\n";
        fill += fmt::format("        _data[i].{0} = {0}Column[i];\n", column.name);
    };
    if (!table.ids.empty()) {
        add(ids);
        std::ranges::for_each(table.columns, add);
    }
    text += fmt::format("}}\n\n{0}::{0}() : NeoSheet({1})\n{{\n", name, table.ids.size());
    if (!fill.empty()) text += fmt::format("    for (int i = 0; i < _count; ++i) {{\n{}    }}\n", fill);
    return text + "}\n}\n";
}
} // namespace

void WriteTable(const Table& table, const std::filesystem::path& folder)
{
    auto file = folder / (table.registry + "Types") / ClassName(table);
    Write(file.string() + ".h", Header(table));
    Write(file.string() + ".cpp", Source(table));
}
