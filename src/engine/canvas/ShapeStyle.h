#pragma once
#include <array>
#include <glm/glm.hpp>

// How a drawn shape looks: a rectangle with round corners, filled, with a line around it and light on its edge, lying
// on a shadow. Lengths are canvas units.
struct ShapeStyle {
    struct Stop {
        float at = 0; // 0 to 1
        glm::vec4 color{1};
        bool operator==(const Stop&) const = default;
    };

    float corner = 0; // radius; more than half the height gives round ends
    // Which corners are round: lower left, upper left, upper right, lower right.
    std::array<bool, 4> isRound{true, true, true, true};

    std::array<Stop, 4> fill{}; // from the top, or from the left
    int stops = 1;
    bool fillsAcross = false;

    glm::vec4 line{0};
    float lineWidth = 0;
    glm::vec4 light{0}; // an edge inside the line: this where it faces up
    glm::vec4 shade{0}; // and this elsewhere
    float edgeWidth = 0;
    glm::vec4 foot{0}; // the side of a body that stands up from the table; pressed, it goes down onto it
    float footHeight = 0;
    glm::vec4 shadow{0};
    float shadowSoftness = 0;
    glm::vec2 shadowOffset{0};

    bool operator==(const ShapeStyle&) const = default;
};
