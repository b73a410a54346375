#pragma once
#include <glm/glm.hpp>

// What the camera shows of the board when nothing is framed. Authors place land in this picture: x from -590 to 590, y
// from -332 to 332, whatever the camera's slant does to the board.
class HomeView {
public:
    static constexpr double halfWidth = 590, halfHeight = halfWidth * 9 / 16;
    static glm::dvec2 ToBoard(glm::dvec2 picture);
    static glm::dvec2 ToPicture(glm::dvec2 board);
};
