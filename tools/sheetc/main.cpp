#include "Problems.h"
#include "Texts.h"
#include "TomlFile.h"
#include "Writer.h"
#include <cstring>
#include <fmt/format.h>

// Reads the tables of the game, in their registries' order.
static std::vector<Table> ReadTables(const std::filesystem::path& root, Problems& problems)
{
    std::vector<Table> tables;
    toml::table texts = ReadToml(root / "sheets/texts.toml", problems);
    for (const TomlEntry& entry : InOrder(texts)) {
        const toml::table& said = *entry.value->as_table();
        Table& table = tables.emplace_back(
            Table{"TranslationData", entry.key, said["row"].value_or(std::string("DTranslation")), {}, {}});
        ReadTexts(root / "texts", said, table, problems);
    }
    return tables;
}

int main(int count, char** arguments)
{
    if (count != 3) {
        fmt::print(stderr, "sheetc GAME FOLDER   compiles sheets/ and texts/ of the game into FOLDER\n"
                           "sheetc --list GAME   tells all tables and how many rows they have\n");
        return 2;
    }
    bool list = !std::strcmp(arguments[1], "--list");
    Problems problems;
    std::vector<Table> tables = ReadTables(arguments[list ? 2 : 1], problems);
    if (problems.Tell()) return 1;
    for (const Table& table : tables) {
        if (list)
            fmt::print("{}.{} {}\n", table.registry, table.name, table.ids.size());
        else
            WriteTable(table, arguments[2]);
    }
}
