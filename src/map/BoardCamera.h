#pragma once
#include "engine/Camera.h"

// The camera over the board. It hangs on a pivot that stands on the board and is tilted down; moving the pivot pans,
// moving the camera on its own z axis zooms.
class BoardCamera : public Component {
public:
    static constexpr float distance = 680, tilt = 72.5f, fieldOfView = 52;
    static constexpr float labelScale = 0.85f; // of pieces over the board, from this distance

    void Created() override;
    void Step() override; // narrow windows see the board from farther away

    Camera& Eye() const { return *_eye; }

private:
    Ref<Camera> _eye;
};
