#pragma once
#include "Table.h"
#include <filesystem>
#include <vector>

// Writes a table as a header with one accessor a row and a source with its values as constant arrays. A file that would
// stay the same isn't touched, so only what changed is built again.
void WriteTable(const Table& table, const std::filesystem::path& folder);

// Lists the accessors of every table, for the test that reads each.
void WriteAccessors(const std::vector<Table>& tables, const std::filesystem::path& folder);
