#pragma once
#include <string>
#include <toml++/toml.h>
#include <vector>

// One column of a table, its values written as the compiler reads them.
struct Column {
    std::string name;
    std::string type; // of a value
    std::vector<std::string> values{};
    std::string lists{}; // the arrays that the values name

    // The table whose rows the values name by their ids, as "texts.copy". The program gets the rows themselves, or
    // just the ids.
    std::string table{};
    bool holdsRows = false;
    struct Reference {
        std::string id;
        toml::source_region place;
    };
    std::vector<Reference> references{};
};

// A table as the program gets it.
struct Table {
    std::string registry; // GameData or TranslationData
    std::string name;
    std::string rowClass;
    bool hasAccessors = true;
    std::vector<std::string> ids{};
    std::vector<Column> columns{};
    std::vector<std::string> missing{}; // translations that aren't there, each with its file
};
