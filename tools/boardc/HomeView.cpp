/*
 * Casts rays between the flat picture and the board's plane for a slanted camera, so ToBoard and
 * ToPicture undo each other. Both keep the camera at the usual distance whatever the zoom; Of
 * picks the view whose angles and pivot they use.
 */
#include "HomeView.h"
#include <cmath>
#include <map>

constexpr double distance = 680;
static const double halfTangent =
    std::tan(26 * (M_PI / 180)); // of half the angle that the camera sees from top to bottom

const HomeView& HomeView::Of(const std::string& map)
{
    constexpr double far = 1050 / distance, farthest = 1200 / distance;
    // The pivot is divided by the zoom because enlarging the finished board multiplies it back:
    // for far, -80 / 1.544 is about -51.8, which lands on -80 again.
    static const HomeView usual, wide{far, 80, -80 / far},
        tall{farthest, 80, -120 / farthest, {-760, -520}, {760, 500}};
    static const std::map<std::string, const HomeView*> others = {
        {"complex", &wide}, {"reverse", &wide}, {"pangea", &wide}, {"britannia", &tall}, {"britanniaSimple", &tall}};
    const auto other = others.find(map);
    return other == others.end() ? usual : *other->second;
}

glm::dvec2 HomeView::ToBoard(glm::dvec2 picture) const
{
    const double height = distance * sine;
    const double x = picture.x / halfWidth * halfTangent * 16 / 9, y = picture.y / halfHeight * halfTangent;
    const double down = sine - y * cosine, ahead = cosine + y * sine;
    return {x * height / down, pivot - distance * cosine + ahead * height / down};
}

glm::dvec2 HomeView::ToPicture(glm::dvec2 board) const
{
    const double height = distance * sine;
    const double ahead = board.y - pivot + distance * cosine;
    const double depth = height * sine + ahead * cosine;
    const double x = board.x / depth, y = (ahead * sine - height * cosine) / depth;
    return glm::dvec2(x * 9 / 16 * halfWidth, y * halfHeight) / halfTangent;
}
