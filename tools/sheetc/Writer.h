#pragma once
#include "Table.h"
#include <filesystem>
#include <map>

// Writes a table as a header with one accessor a row and a source with its values as constant arrays. A file that would
// stay the same isn't touched, so only what changed is built again.
void WriteTable(const Table& table, const std::filesystem::path& folder);
