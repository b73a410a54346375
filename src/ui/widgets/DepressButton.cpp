/*
 * Moves the target graphic to anchored position zero while the left button is down, and back to
 * its starting position on release.
 */
#include "ui/widgets/DepressButton.h"

void DepressButton::Created()
{
    HoverButton::Created();
    SetTransition(Transition::None);
    // Read before a press can move the graphic, since a release returns it here.
    if (TargetGraphic()) _initialAnchor = TargetGraphic()->Place().AnchoredPosition();
}

void DepressButton::Depress(bool down)
{
    if (!IsInteractable() || !TargetGraphic()) return;
    // Press and release share one tween, so a quick release doesn't fight the way down.
    _depressTween.Kill();
    _depressTween = Tween::AnchoredPosition(TargetGraphic()->Place(), down ? glm::vec2(0) : *_initialAnchor, 0.125);
    _depressTween.InWholeUnits();
}

void DepressButton::OnPointerDown(const PointerEvent& event)
{
    HoverButton::OnPointerDown(event);
    if (event.button == PointerButton::Left) Depress(true);
}

void DepressButton::OnPointerUp(const PointerEvent& event)
{
    HoverButton::OnPointerUp(event);
    if (event.button == PointerButton::Left) Depress(false);
}
