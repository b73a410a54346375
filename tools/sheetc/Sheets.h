#pragma once
#include "Problems.h"
#include "Table.h"
#include <filesystem>

// Reads sheets/<name>.toml into a table. Such a file has
//     row = "DMap"      the class of the rows
//     accessors = false where nobody names a row
//     [columns]         what each column holds, in their order; docs/tables.md lists the kinds
//     [default]         what a row has that says nothing else; {column} in a text stands for another column's value
//     [rows]            id = [values in the order of the columns] or id = {column = value}; [[rows]] with an id each
//     where these repeat
// Returns what else stands in the file.
toml::table ReadSheet(const std::filesystem::path& file, Table& table, Problems& problems);

// Turns the ids that name rows of other tables into these rows' places, and tells which aren't there.
void FindReferences(std::vector<Table>& tables, Problems& problems);
