#pragma once
#include "engine/drawing/Camera.h"

// The camera over the board. It hangs on a pivot that stands on the board and is tilted down; moving the pivot pans,
// moving the camera on its own z axis zooms.
class BoardCamera : public Component {
public:
    static constexpr float distance = 680, tilt = 72.5f, fieldOfView = 52;

    void Created() override;
    void Step() override; // narrow windows see the board from farther away

    Camera& Eye() const { return *_eye; }
    float LabelScale() const; // of the pieces over the board: smaller from far away, while they can be read

private:
    Ref<Camera> _eye;
};
