#pragma once
#include <cmath>
#include <glm/glm.hpp>
#include <string>

// What a map's camera shows of the board when nothing is framed. Authors place land in this picture: x from -590 to
// 590, y from -332 to 332, whatever the camera's slant does to the board.
struct HomeView {
    static constexpr double halfWidth = 590, halfHeight = halfWidth * 9 / 16;

    // A few maps are seen from farther away. There, too, boards are drawn as if the camera stood at the usual distance,
    // since pieces and names keep their size on the screen; the finished board is then enlarged by this.
    double zoom = 1;
    double tilt = 72.5, pivot = -80;            // degrees; where the camera looks
    glm::dvec2 low{-760, -420}, high{760, 400}; // the part of the board that can be seen by moving
    double sine = std::sin(tilt * (M_PI / 180)), cosine = std::cos(tilt * (M_PI / 180));

    static const HomeView& Of(const std::string& map);
    glm::dvec2 ToBoard(glm::dvec2 picture) const;
    glm::dvec2 ToPicture(glm::dvec2 board) const;
};
