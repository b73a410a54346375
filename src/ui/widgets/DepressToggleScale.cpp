/*
 * Scales the target graphic down on a press and back on release, and pops up the check graphic
 * when the value turns on. Durations and curves come from the game's animation data. Button and
 * tick have a tween each, so neither animation cuts off the other.
 */
#include "ui/widgets/DepressToggleScale.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"

void DepressToggleScale::Created()
{
    HoverToggle::Created();
    SetTransition(Transition::None);
    _changed = ValueChanged.Add([this](bool on) { BounceIcon(on); });
}

void DepressToggleScale::Destroyed()
{
    if (TargetGraphic()) Tween::KillAll(TargetGraphic()->Self());
    HoverToggle::Destroyed();
}

// The share shortens the curve's duration: if that is 0.4, a press takes 0.1 and a release the
// full 0.4.
void DepressToggleScale::ScaleTo(float scale, float share)
{
    if (!TargetGraphic()) return;
    const DAnimationCurve& row = *GameData::ani().bouncingButtons();
    _tween.Kill();
    _tween =
        TweenerExtentions::SetCurve(Tween::Scale(TargetGraphic()->Self(), scale, row.duration * share), row, "scale");
}

void DepressToggleScale::OnPointerDown(const PointerEvent& event)
{
    HoverToggle::OnPointerDown(event);
    if (event.button == PointerButton::Left) ScaleTo(0.95f, 0.25f);
}

void DepressToggleScale::OnPointerUp(const PointerEvent& event)
{
    HoverToggle::OnPointerUp(event);
    if (event.button == PointerButton::Left) ScaleTo(1, 1);
}

void DepressToggleScale::BounceIcon(bool on)
{
    if (!on || !CheckGraphic()) return;
    Object& icon = CheckGraphic()->Self();
    const DAnimationCurve& row = *GameData::ani().toggleTick();
    _iconTween.Kill();
    // Starts from nothing each time, even if the last pop was cut short.
    icon.SetLocalScale(glm::vec3(0));
    _iconTween = TweenerExtentions::SetCurve(Tween::Scale(icon, 1, row.duration), row, "scale");
}
