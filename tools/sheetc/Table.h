#pragma once
#include <string>
#include <vector>

// One column of a table, its values written as the compiler reads them.
struct Column {
    std::string name;
    std::string type; // of a value
    std::vector<std::string> values;
};

// A table as the program gets it.
struct Table {
    std::string registry; // GameData or TranslationData
    std::string name;
    std::string rowClass;
    std::vector<std::string> ids;
    std::vector<Column> columns;
};
