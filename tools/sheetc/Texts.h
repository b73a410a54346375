#pragma once
#include "Problems.h"
#include "Table.h"
#include <filesystem>
#include <vector>

// Adds the texts/<language>/<name>.toml of each language to a table, as a column. English gives the rows and their
// order. The exceptions are the entry of sheets/texts.toml: what these texts lack on purpose.
void ReadTexts(const std::filesystem::path& folder, const toml::table& exceptions, Table& table, Problems& problems);
