/*
 * Hangs a camera on the tilted pivot once, then sets its distance from the window's shape in each
 * Step.
 */
#include "map/BoardCamera.h"
#include "engine/drawing/Window.h"
#include "engine/scene/Object.h"
#include <algorithm>

void BoardCamera::Created()
{
    Self().SetLocalPosition({0, 0, -80});
    Self().SetLocalEuler({tilt, 0, 0});
    _eye = Object::New("camera", &Self()).Add<Camera>();
    _eye->fieldOfView = fieldOfView;
    _eye->nearClip = 10;
    _eye->farClip = 3000;
    _eye->sorting = Camera::Sorting::Height;
    Step();
}

float BoardCamera::LabelScale() const
{
    return 0.85f * glm::clamp(distance / -_eye->Self().LocalPosition().z, 0.5f, 1.0f);
}

void BoardCamera::Step()
{
    const glm::vec2 window = Window::Size();
    // A 900 by 900 window gives 1.78 and moves the eye from 680 to about 1209; from 16:9 upwards
    // it stays at 680.
    const float narrow = 16.0f / 9 * window.y / std::max(window.x, 1.0f);
    _eye->Self().SetLocalPosition({0, 0, -distance * std::max(1.0f, narrow)});
}
