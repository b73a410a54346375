/*
 * Turns presses, drags and arrow moves into a value from 0 to 1 and shows it through the anchors
 * of handle and fill. The pointer goes through Follow, which maps a pixel to a share of the track;
 * like the arrows it ends in Set, which snaps, stores, shows and reports. A press sets the grip
 * that later drag steps subtract.
 */
#include "engine/controls/Slider.h"
#include "engine/canvas/LayoutNode.h"
#include <algorithm>
#include <cmath>

void Slider::SetValue(float value)
{
    Set(value, true);
}

void Slider::SetValueSilently(float value)
{
    Set(value, false);
}

void Slider::Set(float value, bool tells)
{
    // Not a number becomes 0, since clamp would let it through. With 4 steps, 0.6 gives 2.4,
    // rounds to 2 and is stored as 0.5.
    value = std::isnan(value) ? 0 : std::clamp(value, 0.0f, 1.0f);
    if (_steps > 0) value = std::round(value * float(_steps)) / float(_steps);
    if (value == _value) return;
    _value = value;
    ShowValue();
    if (tells) ValueChanged.Raise(_value);
}

void Slider::ShowValue()
{
    if (_fill) _fill->SetAnchors({0, _fill->LowerAnchor().y}, {_value, _fill->UpperAnchor().y});
    if (_handle) _handle->SetAnchors({_value, _handle->LowerAnchor().y}, {_value, _handle->UpperAnchor().y});
}

Rectangle& Slider::Track() const
{
    Rectangle* track = _handle ? _handle->Above() : _fill ? _fill->Above() : nullptr;
    return track ? *track : Place();
}

void Slider::Follow(glm::vec2 pixel)
{
    Rectangle& track = Track();
    Rect inside = track.Inside();
    // A track without width is skipped, or this would divide by zero.
    if (inside.Width() > 0) SetValue((track.FromPixel(pixel).x - _grip - inside.low.x) / inside.Width());
}

void Slider::Read(const LayoutNode& settings)
{
    Selectable::Read(settings);
    settings.Read("value", _value);
    settings.Read("steps", _steps);
    settings.Link("handle", _handle);
    settings.Link("fill", _fill);
}

void Slider::Enabled()
{
    Selectable::Enabled();
    ShowValue();
}

void Slider::Disabled()
{
    Selectable::Disabled();
    _isDragged = false;
}

void Slider::OnPointerDown(const PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    // Held at 104 with its middle at 100, the handle keeps a grip of 4 and doesn't jump; elsewhere
    // the grip is 0 and the value goes to the pointer.
    _grip = 0;
    if (_handle && _handle->IsPixelInside(event.pixel))
        _grip = Track().FromPixel(event.pixel).x - _handle->CenterIn(Track()).x;
    else
        Follow(event.pixel);
}

void Slider::OnMove(Direction direction)
{
    bool isAcross = direction == Direction::Left || direction == Direction::Right;
    if (!isAcross || !IsInteractable()) return Selectable::OnMove(direction);
    float step = _steps > 0 ? 1.0f / float(_steps) : 0.1f;
    SetValue(_value + (direction == Direction::Right ? step : -step));
}

void Slider::OnDragBegin(const PointerEvent& event)
{
    _isDragged = event.button == PointerButton::Left && IsInteractable();
}

void Slider::OnDrag(const PointerEvent& event)
{
    if (_isDragged) Follow(event.pixel);
}

void Slider::OnDragEnd(const PointerEvent& event)
{
    _isDragged = false;
}
