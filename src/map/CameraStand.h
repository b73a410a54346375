#pragma once
#include <glm/glm.hpp>
#include <span>

// Where a camera looks down on the board from, and what is seen from there.
struct CameraStand {
    static constexpr float fieldOfView = 52; // degrees, upright
    static const float halfView;             // of what is a unit away

    glm::vec3 pivot; // the place on the board that it looks at
    float distance;  // from there
    float tilt;      // degrees

    static float WindowRatio(); // width to height

    glm::vec2 Seen(const glm::vec3& place) const; // where: in units of the canvas, from its middle
    // Aside and farther away, as little as it must, until all places are seen between what the screen lays around the
    // board.
    CameraStand Framing(std::span<const glm::vec3> places, float margin) const;
};
