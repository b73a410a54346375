#pragma once
#include "Problems.h"
#include "Table.h"
#include <array>
#include <filesystem>
#include <string_view>
#include <vector>

// The languages, each a folder of texts/ and a column of every text table. English gives the rows and their order.
inline constexpr std::array<std::string_view, 9> languages = {"en", "de", "fr", "es", "it", "pt", "ru", "tr", "zh"};

// Adds the texts/<language>/<name>.toml of all languages to a table as its rows. The exceptions are the entry of
// sheets/texts.toml: what these texts lack on purpose.
void ReadTexts(const std::filesystem::path& folder, const toml::table& exceptions, Table& table, Problems& problems);
