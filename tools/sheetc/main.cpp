/*
 * Runs the whole compilation: reads all tables, resolves the references between them, stops if
 * there are problems, and then writes the code or prints a list. Tables of TranslationData come
 * from the entries of sheets/texts.toml, those of the other registries from the sheets in their
 * folders. Nothing is written until everything has been read and checked.
 */
#include "BoardNames.h"
#include "Problems.h"
#include "ScenarioStarts.h"
#include "Sheets.h"
#include "Texts.h"
#include "TomlFile.h"
#include "Writer.h"
#include <algorithm>
#include <fmt/format.h>

namespace {
namespace fs = std::filesystem;

// Sorted because a directory is listed in no fixed order, and the order of the tables shows in
// Accessors.inc, which would otherwise change without need.
std::vector<fs::path> TomlFiles(const fs::path& folder)
{
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".toml") files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

// The sheets of a registry: those of GameData lie in sheets/ itself, others in a folder named like the registry.
void ReadSheets(const fs::path& root, const fs::path& folder, const std::string& registry, std::vector<Table>& tables,
                Problems& problems)
{
    for (const fs::path& file : TomlFiles(folder)) {
        // This one describes the tables of TranslationData and is read by ReadTables.
        if (file.stem() == "texts") continue;
        // The reference holds only until the next table is added, which may move them all.
        Table& table = tables.emplace_back(Table{registry, file.stem(), ""});
        toml::table sheet = ReadSheet(file, table, problems);
        // Here the sheet itself serves as the exceptions for its texts.
        if (sheet["texts"].value_or(false)) ReadTexts(root / "texts", sheet, table, problems);
        if (registry == "GameData" && table.name == "map") AddBoardNames(root / "boards", sheet, table, problems);
        if (registry == "GameData" && table.name == "scenario") AddScenarioStarts(root, sheet, table, problems);
    }
}

std::vector<Table> ReadTables(const fs::path& root, Problems& problems)
{
    std::vector<Table> tables;
    toml::table texts = ReadToml(root / "sheets/texts.toml", problems);
    for (const TomlEntry& entry : InOrder(texts)) {
        const toml::table& said = *entry.value->as_table();
        Table& table =
            tables.emplace_back(Table{"TranslationData", entry.key, said["row"].value_or(std::string("DTranslation"))});
        // The sheet goes before the texts, so that its rows, if it has any, set the ids and their
        // order. Without a sheet, the English file does.
        ReadSheet(root / "sheets/TranslationData" / (entry.key + ".toml"), table, problems);
        ReadTexts(root / "texts", said, table, problems);
    }
    ReadSheets(root, root / "sheets", "GameData", tables, problems);
    for (const char* registry : {"MapData", "CoreData"})
        if (fs::path folder = root / "sheets" / registry; exists(folder))
            ReadSheets(root, folder, registry, tables, problems);
    // A column may name a table that is read after its own, so this waits for the last one.
    FindReferences(tables, problems);
    return tables;
}
} // namespace

int main(int count, char** arguments)
{
    const std::string_view first = count > 1 ? arguments[1] : "";
    // Both only read the game, whose folder may be left out and is then the current one.
    const bool list = first == "--list", missing = first == "--missing";
    if (!list && !missing && count != 3) {
        fmt::print(stderr,
                   "sheetc GAME FOLDER       compiles sheets/ and texts/ of the game into FOLDER\n"
                   "sheetc --list [GAME]     shows all tables and how many rows they have\n"
                   "sheetc --missing [GAME]  names each translation that isn't there, and fails if there are any\n");
        return 2;
    }
    Problems problems;
    std::vector<Table> tables = ReadTables(!list && !missing ? arguments[1] : count > 2 ? arguments[2] : ".", problems);
    // Leaves before the first file is written, so a faulty sheet doesn't replace earlier output.
    if (problems.Tell()) return 1;
    for (const Table& table : tables) {
        if (list) fmt::print("{}.{} {}\n", table.registry, table.name, table.ids.size());
        for (const std::string& text : table.missing)
            if (missing) fmt::print("{}\n", text);
        if (!list && !missing) WriteTable(table, arguments[2]);
    }
    if (!list && !missing) WriteAccessors(tables, arguments[2]);
    // The result is 1 only for --missing with something to name.
    return missing && std::ranges::any_of(tables, [](const Table& table) { return !table.missing.empty(); });
}
