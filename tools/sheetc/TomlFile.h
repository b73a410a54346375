#pragma once
#include "Problems.h"
#include <filesystem>
#include <string>
#include <vector>

struct TomlEntry {
    std::string key;
    const toml::node* value;
    toml::source_region place;
};

// Empty when there is no such file.
toml::table ReadToml(const std::filesystem::path& file, Problems& problems);

// As written; the library sorts them by key.
std::vector<TomlEntry> InOrder(const toml::table& table);
