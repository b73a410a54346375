/*
 * In each step the scale follows a target chosen by the button's state, and the graphic's tint is
 * worked out from that scale, so the two change together.
 */
#include "ui/widgets/DepressButtonScale.h"
#include "core/device/Platform.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"

void DepressButtonScale::Created()
{
    HoverButton::Created();
    _initialScale = Self().LocalScale();
    SetTransition(Transition::None);
}

void DepressButtonScale::Disabled()
{
    // Put back at once instead of eased, and the speed is cleared so that it doesn't carry over
    // into the next movement.
    if (_isMoved) ShowScale(_initialScale);
    _scaleVelocity = glm::vec3(0);
    _isMoved = false;
    HoverButton::Disabled();
}

void DepressButtonScale::Step()
{
    if (Platform::isTvOS()) return; // the focus look scales it there
    State state = CurrentState();
    float factor = state == State::Pressed ? pressScale : state == State::Highlighted ? hoverScale : 1;
    if (factor == 1 && !_isMoved) return; // whoever else scales it is left alone
    glm::vec3 target = *_initialScale * factor, now = Self().LocalScale();
    glm::vec3 next = Maths::Follow(now, target, *_scaleVelocity, smoothTime, float(Clock::Delta()));
    // Close enough counts as there: the scale snaps to its target, and at factor 1 the button is
    // at rest again.
    bool isThere = glm::distance(next, target) < 0.0005f;
    _isMoved = !isThere || factor != 1;
    ShowScale(isThere ? target : next);
}

void DepressButtonScale::ShowScale(const glm::vec3& scale)
{
    if (Self().LocalScale() != scale) Self().SetLocalScale(scale);
    if (!TargetGraphic() || _initialScale->x == 0) return;
    // Brightness changes three times as much as scale: 0.95 gives 0.85, and 1.03 gives 1.09.
    float light = 1 + (scale.x / _initialScale->x - 1) * 3;
    TargetGraphic()->SetTint({glm::vec3(light), TargetGraphic()->Tint().a});
}
