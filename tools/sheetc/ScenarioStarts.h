#pragma once
#include "Problems.h"
#include "Table.h"
#include <filesystem>

// Gives every scenario its start as a match text, made of scenarios/<name>.toml and the board of its map.
void AddScenarioStarts(const std::filesystem::path& game, const toml::table& sheet, Table& scenarios,
                       Problems& problems);
