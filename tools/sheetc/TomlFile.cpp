/*
 * Parses TOML files and restores the order in which their entries were written.
 */
#include "TomlFile.h"
#include <algorithm>

toml::table ReadToml(const std::filesystem::path& file, Problems& problems)
{
    if (!exists(file)) return {};
    try {
        return toml::parse_file(file.string());
    } catch (const toml::parse_error& failure) {
        // Callers get the same empty table as for an absent file, but this one is reported.
        problems.Add(failure.source(), std::string(failure.description()));
        return {};
    }
}

// The entries point into the table, which has to outlive them.
std::vector<TomlEntry> InOrder(const toml::table& table)
{
    std::vector<TomlEntry> entries;
    for (const auto& [key, value] : table) entries.push_back({std::string(key.str()), &value, key.source()});
    // The column decides between keys on one line, as in an inline table.
    std::ranges::sort(entries, [](const TomlEntry& a, const TomlEntry& b) {
        return std::pair(a.place.begin.line, a.place.begin.column) <
               std::pair(b.place.begin.line, b.place.begin.column);
    });
    return entries;
}
