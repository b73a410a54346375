#pragma once
#include "Problems.h"
#include <filesystem>
#include <string>
#include <vector>

// The land of a map, as its board file lists it.
struct BoardContinent {
    struct Territory {
        int id;
        std::string name;
        int card; // its figure's digit
    };
    std::string name;
    std::vector<Territory> territories;
};

// Empty when the map has no board.
std::vector<BoardContinent> ReadBoard(const std::filesystem::path& boards, const std::string& map, Problems& problems);
