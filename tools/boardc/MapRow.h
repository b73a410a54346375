#pragma once
#include <glm/glm.hpp>
#include <string>
#include <vector>

// What the table of maps (sheets/map.toml) says of a board.
struct MapRow {
    std::string theme;
    int territories = 0;
    std::vector<int> bonuses; // by continent
    glm::vec4 background{0}, camera{0};
    glm::dvec2 scale{1};
    double rotation = 0;

    static MapRow Read(const std::string& sheet, const std::string& id);
};
