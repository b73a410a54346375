/*
 * Moves a linked part to anchored position zero while the left button is down and back on release,
 * and plays a sound on a left click. In each override the base toggle goes first.
 */
#include "ui/widgets/DepressToggle.h"
#include "data/GameData.h"
#include "engine/canvas/LayoutNode.h"

void DepressToggle::Read(const LayoutNode& settings)
{
    HoverToggle::Read(settings);
    settings.Link("depresses", _depressTarget);
}

void DepressToggle::Created()
{
    HoverToggle::Created();
    SetTransition(Transition::None);
    // The place before the first press is where a release brings the part back to.
    if (TargetGraphic() && _depressTarget) _initialAnchor = _depressTarget->Place().AnchoredPosition();
}

void DepressToggle::Depress(const glm::vec2& to)
{
    // Without a linked part the toggle works on, just without the movement.
    if (!_depressTarget) return;
    _depressTween.Kill();
    _depressTween = Tween::AnchoredPosition(_depressTarget->Place(), to, 0.125);
    _depressTween.InWholeUnits();
}

void DepressToggle::OnPointerDown(const PointerEvent& event)
{
    HoverToggle::OnPointerDown(event);
    if (event.button == PointerButton::Left) Depress({0, 0});
}

void DepressToggle::OnPointerUp(const PointerEvent& event)
{
    HoverToggle::OnPointerUp(event);
    if (event.button == PointerButton::Left) Depress(_initialAnchor);
}

void DepressToggle::OnClick(const PointerEvent& event)
{
    HoverToggle::OnClick(event);
    // A toggle that can't be used stays silent, whatever reached it as a click.
    if (event.button == PointerButton::Left && IsInteractable()) GameData::audio().sfx_UiToggleSwitch()->Play();
}
