/*
 * Turns the rays by the present speed in every step, while two tweens move that speed and the
 * group's alpha. ToggleVisible either sets both at once or lets Move start the tweens, so the rays
 * gather speed as they appear and slow down as they fade.
 */
#include "ui/effects/RaySpinner.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/LayoutNode.h"

void RaySpinner::Step()
{
    // At -7.5 degrees a second, a frame of 0.02 seconds turns the rays by -0.15 degrees around z.
    const glm::quat turn = glm::angleAxis(glm::radians(_speed * float(Clock::GameDelta())), glm::vec3(0, 0, 1));
    _rayContainer->SetLocalRotation(_rayContainer->LocalRotation() * turn);
}

void RaySpinner::ToggleVisible(bool visible, bool animate, float alpha)
{
    // The old tweens go first; otherwise an unfinished show or hide would go on writing speed and
    // alpha against the new one.
    _speedTween->Kill();
    _fade->Kill();
    if (!animate) {
        _speed = _rotationSpeed;
        _canvasGroup->SetAlpha(visible ? alpha : 0);
        return _rayContainer->SetActive(visible);
    }
    if (!visible) {
        Move(0, 0);
        // This must follow Move, which puts a new tween into _fade. The rays stay active until it
        // ends, so that they can be seen slowing down.
        _fade->OnDone([this] { _rayContainer->SetActive(false); });
        return;
    }
    _speed = 0;
    _rayContainer->SetActive(true);
    Move(_rotationSpeed, alpha);
}

void RaySpinner::Move(float speed, float alpha)
{
    const DAnimationCurve& curve = *GameData::ani().backgroundPopin();
    // Starts from the speed of this moment, so hiding halfway through an appearance does not jerk.
    _speedTween = Tween::Value(_speed, speed, curve.duration, [this](float now) { _speed = now; }).SetOwner(*this);
    _fade = TweenerExtentions::SetCurve(Tween::Alpha(*_canvasGroup, alpha, curve.duration), curve, "alpha");
}

void RaySpinner::SetAlpha(float alpha)
{
    // A running fade would overwrite the alpha in its next step. The speed tween is left to
    // finish.
    _fade->Kill();
    _canvasGroup->SetAlpha(alpha);
}

void RaySpinner::Read(const LayoutNode& settings)
{
    settings.Read("rotation-speed", _rotationSpeed);
    settings.Link("group", _canvasGroup);
    settings.Link("rays", _rayContainer);
}
