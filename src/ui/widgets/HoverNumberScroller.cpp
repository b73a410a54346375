/*
 * Turns the held horizontal axis into a speed for the NumberScroller above, which does the moving.
 * Step works out that speed anew each time from how long the axis has been held, and the focus
 * effects exist on TVs only.
 */
#include "ui/widgets/HoverNumberScroller.h"
#include "core/device/Platform.h"
#include "engine/base/Clock.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/Input.h"
#include "ui/widgets/NumberScroller.h"

namespace {
constexpr float slowFor = 0.5f, slowest = 500, fastest = 1500, gain = 250; // seconds; units a second, and more a second
}

class NumberScroller* HoverNumberScroller::NumberScroller()
{
    // Searched for on first use and kept; while none is found, each call searches again.
    if (!_numberScroller) _numberScroller = Self().GetAbove<class NumberScroller>();
    return _numberScroller.Get();
}

void HoverNumberScroller::Read(const LayoutNode& settings)
{
    Selectable::Read(settings);
    settings.Read("focus-scale", _focusScale);
}

void HoverNumberScroller::Created()
{
    Selectable::Created();
    if (!Platform::isTvOS()) return;
    _hover = std::make_unique<HoverSelectable>(*this);
    _hover->scaleHover = _focusScale;
}

void HoverNumberScroller::OnSelect(const SelectEvent& event)
{
    Selectable::OnSelect(event);
    // Without the TV effect this ends here, so selected() stays false on other devices.
    if (!_hover) return;
    _hover->SetFocus(true);
    _selected = true;
}

void HoverNumberScroller::OnDeselect()
{
    Selectable::OnDeselect();
    if (!_hover) return;
    _hover->SetFocus(false);
    _selected = false;
}

void HoverNumberScroller::OnPointerEnter(const PointerEvent& event)
{
    Selectable::OnPointerEnter(event);
    _hovered = true;
}

void HoverNumberScroller::OnPointerExit(const PointerEvent& event)
{
    Selectable::OnPointerExit(event);
    _hovered = false;
}

bool HoverNumberScroller::IsAtEnd(float way)
{
    class NumberScroller& wheel = *NumberScroller();
    if (!wheel.Clamped()) return false;
    // The maximum itself is excluded: with 0 to 10 the last number is 9.
    return way < 0 ? wheel.SelectedValue() <= wheel.MinValue() : wheel.SelectedValue() >= wheel.MaxValue() - 1;
}

void HoverNumberScroller::Step()
{
    if (!NumberScroller()) return;
    float way = std::clamp(Input::Axis("Horizontal"), -1.0f, 1.0f);
    if (way == 0 || IsAtEnd(way)) {
        // Letting go or reaching an end makes the next hold start slowly again.
        _selectedDuration = 0;
        return;
    }
    *_selectedDuration += float(Clock::GameDelta());
    // Held for 1.5 seconds it gives 500 + 250 * 1 = 750; the limit of 1500 is reached after 4.5
    // seconds.
    _scrollSpeed = std::min(slowest + gain * std::max(0.0f, *_selectedDuration - slowFor), fastest);
    // Negative, because the strip moves left to bring up higher numbers.
    NumberScroller()->ControllerScroll(-way * _scrollSpeed);
}

void HoverNumberScroller::OnMove(Direction direction)
{
    // Left and right are swallowed here, since Step uses them to turn the wheel.
    if (direction == Direction::Down && OnMoveDownCall)
        OnMoveDownCall();
    else if (direction == Direction::Up || direction == Direction::Down)
        Selectable::OnMove(direction);
}
