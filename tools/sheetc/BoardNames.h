#pragma once
#include "Problems.h"
#include "Table.h"
#include <filesystem>

// Gives the maps that don't say the names of their continents and territories those of their boards. A map without a
// board yet gets numbers, as many as its row counts.
void AddBoardNames(const std::filesystem::path& boards, const toml::table& sheet, Table& maps, Problems& problems);
