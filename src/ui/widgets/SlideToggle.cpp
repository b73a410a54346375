/*
 * Moves a knob between the ends of a switch and stretches a fill bar with it, at once, by tweens
 * or along with a drag. A change of value reaches AnimateToggle through the subscription made in
 * Created; a drag moves the knob itself, and only its end sets the value from the last share of
 * the width.
 */
#include "ui/widgets/SlideToggle.h"
#include "data/GameData.h"
#include "engine/base/Maths.h"
#include "engine/canvas/LayoutNode.h"

void SlideToggle::Read(const LayoutNode& settings)
{
    HoverToggle::Read(settings);
    settings.Link("fill", _fillGraphic);
    settings.Read("rest", _xOffset);
}

void SlideToggle::SetInitPosition()
{
    // Only the first call stores the place; a later one puts the toggle back there.
    if (!*_initialPosition) *_initialPosition = Place().AnchoredPosition();
    Place().SetAnchoredPosition(**_initialPosition);
}

// Counts from the centre, to which Enabled anchors the knob. A width of 100, a knob of 30 and an
// offset of 5 give 30 for on and -30 for off.
float SlideToggle::RestingPlace(bool on) const
{
    float way = (Place().Width() - TargetGraphic()->Place().Width()) / 2 - _xOffset;
    return on ? way : -way;
}

void SlideToggle::KillTweens()
{
    _slide.Kill();
    _fill.Kill();
}

void SlideToggle::ShowFill(float share)
{
    if (!_fillGraphic) return;
    Rectangle& bar = _fillGraphic->Place();
    bar.SetUpperAnchor({share, bar.UpperAnchor().y});
    _fillGraphic->SetEnabled(share > 0);
}

void SlideToggle::AnimateToggle(bool on, bool instant)
{
    SetInitPosition();
    if (_isDragging || !TargetGraphic()) return;
    KillTweens();
    Rectangle& knob = TargetGraphic()->Place();
    if (instant) {
        knob.SetAnchoredX(RestingPlace(IsOn()));
        ShowFill(IsOn());
        return;
    }
    _slide = Tween::AnchoredX(knob, RestingPlace(on), 0.125);
    if (!_fillGraphic) return;
    Rectangle& bar = _fillGraphic->Place();
    // Going off, the bar shrinks only to leastFill and is then hidden, so it has to be enabled
    // again before it can grow.
    if (on) _fillGraphic->SetEnabled(true);
    _fill = Tween::UpperAnchor(bar, {on ? 1 : leastFill, bar.UpperAnchor().y}, 0.125);
    if (!on) _fill.OnDone([this] { _fillGraphic->SetEnabled(false); });
}

void SlideToggle::Created()
{
    AnimateToggle(IsOn(), true);
    HoverToggle::Created();
    SetTransition(Transition::None);
    _changed = ValueChanged.Add([this](bool on) { SliderValueChanged(on); });
}

void SlideToggle::Enabled()
{
    HoverToggle::Enabled();
    if (TargetGraphic()) {
        Rectangle& knob = TargetGraphic()->Place();
        knob.SetAnchors(glm::vec2(0.5f));
        knob.SetPivot({0.5f, knob.Pivot().y});
    }
    if (_fillGraphic) {
        Rectangle& bar = _fillGraphic->Place();
        bar.SetAnchors({0, bar.LowerAnchor().y}, {1, bar.UpperAnchor().y});
        bar.SetPivot({0, bar.Pivot().y});
    }
    AnimateToggle(IsOn(), false);
}

void SlideToggle::OnClick(const PointerEvent& event)
{
    if (event.isDrag || event.button != PointerButton::Left) return; // the end of a drag decides
    HoverToggle::OnClick(event);
    if (IsInteractable()) GameData::audio().sfx_UiSliderClick()->Play();
}

void SlideToggle::OnDragBegin(const PointerEvent& event)
{
    if (event.button != PointerButton::Left || !IsInteractable() || !TargetGraphic()) return;
    KillTweens();
    _isDragging = true;
}

void SlideToggle::OnDrag(const PointerEvent& event)
{
    if (!_isDragging) return;
    float width = Place().Width(), knob = TargetGraphic()->Place().Width();
    // The pivot term makes the share count from the left edge: with a width of 100, a pivot of 0.5
    // and a pointer at 20 it is 0.7.
    float share = Maths::Clamp((width * Place().Pivot().x + Place().FromPixel(event.pixel).x) / width, 0, 1);
    _normDragOffset = share;
    TargetGraphic()->Place().SetAnchoredX(width * (share - 0.5f) - (knob * 0.5f - 2 * _xOffset) * (2 * share - 1));
    ShowFill(std::max(share, leastFill));
}

void SlideToggle::OnDragEnd(const PointerEvent& event)
{
    if (!_isDragging || event.button != PointerButton::Left) return;
    // Cleared first, as AnimateToggle starts nothing during a drag. The direct call below brings
    // the knob to rest even if the value is the same as before.
    _isDragging = false;
    bool on = _normDragOffset >= 0.5f;
    SetOn(on);
    AnimateToggle(on, false);
    GameData::audio().sfx_UiToggleSwitch()->Play();
}
