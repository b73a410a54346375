/*
 * Works out where places on the board appear on the canvas, and from which stand a set of them
 * fits into the free part of the window. Framing changes a copy of the stand and measures it anew
 * with Seen in each round. Nothing is kept between calls.
 */
#include "map/CameraStand.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Window.h"
#include "map/BoardModules.h"
#include "map/MapScreen.h"
#include <algorithm>
#include <cmath>
#include <limits>

const float CameraStand::halfView = std::tan(glm::radians(fieldOfView / 2));

float CameraStand::WindowRatio()
{
    const glm::vec2 size = Window::Size();
    return size.x / std::max(size.y, 1.0f);
}

glm::vec2 CameraStand::Seen(const glm::vec3& place) const
{
    const float angle = glm::radians(tilt), sine = std::sin(angle), cosine = std::cos(angle);
    const glm::vec3 way = place - pivot;
    // Depth along the line of sight: higher places are nearer to the camera, so they appear
    // larger.
    const float away = distance + way.z * cosine - way.y * sine;
    return glm::vec2(way.x, way.z * sine + way.y * cosine) / away * (Canvas::unitsHigh / 2 / halfView);
}

CameraStand CameraStand::Framing(std::span<const glm::vec3> places, float margin) const
{
    const MapScreen::Margins covered = BoardModules::Screen().Covered();
    const glm::vec2 half = glm::vec2(WindowRatio(), 1) * (Canvas::unitsHigh / 2);
    const glm::vec2 low = glm::vec2(covered.left, covered.bottom) + margin - half;
    const glm::vec2 high = half - glm::vec2(covered.right, covered.top) - margin;
    CameraStand stand = *this;
    for (int round = 0; round < 8; ++round) { // each comes nearer, as the board lies aslant
        glm::vec2 least(std::numeric_limits<float>::max()), most(-least);
        for (const glm::vec3& place : places) {
            const glm::vec2 seen = stand.Seen(place);
            least = glm::min(least, seen);
            most = glm::max(most, seen);
        }
        const glm::vec2 share = (most - least) / (high - low);
        // The factor is at least 1, so framing moves away but not closer.
        stand.distance *= std::max({share.x, share.y, 1.0f});
        const glm::vec2 inside = glm::max(low - least, 0.0f) - glm::max(most - high, 0.0f);
        // What fits is moved just inside the edge it crosses; what is too large for the space is
        // centred in it.
        const glm::vec2 shift =
            glm::mix(inside, (low + high - least - most) / 2.0f, glm::greaterThan(share, glm::vec2(1)));
        // The pivot goes against the wanted shift of the picture, turned from canvas units into
        // board units at the pivot's distance.
        stand.pivot -= glm::vec3(shift.x, 0, shift.y) * (2 * stand.distance * halfView / Canvas::unitsHigh);
    }
    return stand;
}
