#include "HomeView.h"
#include <cmath>

constexpr double distance = 680, pivot = -80;
constexpr double tilt = 72.5 * M_PI / 180, halfAngle = 26 * M_PI / 180;

static const double height = distance * std::sin(tilt), back = distance * std::cos(tilt);

glm::dvec2 HomeView::ToBoard(glm::dvec2 picture)
{
    const double x = picture.x / halfWidth * std::tan(halfAngle) * 16 / 9,
                 y = picture.y / halfHeight * std::tan(halfAngle);
    const double down = std::sin(tilt) - y * std::cos(tilt), ahead = std::cos(tilt) + y * std::sin(tilt);
    return {x * height / down, pivot - back + ahead * height / down};
}

glm::dvec2 HomeView::ToPicture(glm::dvec2 board)
{
    const double ahead = board.y - pivot + back;
    const double depth = height * std::sin(tilt) + ahead * std::cos(tilt);
    const double x = board.x / depth, y = (ahead * std::sin(tilt) - height * std::cos(tilt)) / depth;
    return glm::dvec2(x * 9 / 16 * halfWidth, y * halfHeight) / std::tan(halfAngle);
}
