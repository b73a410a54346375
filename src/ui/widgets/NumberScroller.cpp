/*
 * Runs a number wheel: a strip slides sideways under a view, and a fixed ring of labels is reused
 * for the numbers near the middle. Drags move the strip directly, while clicks and controllers set
 * _velocity; LateStep lets it coast, turns it back at the ends and settles it on a number.
 * Movement ends in UpdateNumbers, which finds the middle place, refills the labels and raises
 * onValueChanged. A place is a slot at _spacing * place on the strip: the number itself on a
 * clamped wheel, a wrapping count from the minimum on an endless one.
 */
#include "ui/widgets/NumberScroller.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/canvas/LayoutNode.h"

namespace {
// Speeds are in units a second, snapDistance in units. pull stays below settlingSpeed, so that a
// wheel being pulled to its number isn't taken for a coasting one.
constexpr float settlingSpeed = 100, pull = 90, snapDistance = 5, endSpeed = 50;
}

int NumberScroller::SelectedValue() const
{
    // The stored place may lie beyond an end, so it is limited here. The maximum is excluded; the
    // inner max keeps an empty range valid: 5 to 5 gives 5.
    return _isClamped ? Maths::Clamp(*_clampedValue, _minValue, std::max(_minValue, _maxValue - 1)) : *_selectedValue;
}

void NumberScroller::SetSelectedValue(int value)
{
    if (!_content) return;
    if (!_numbers->front()) InitialiseNumbers();
    _isDragging = false;
    _velocity = 0;
    // Makes UpdateNumbers treat the place as new, so labels are refilled and the event is raised
    // even for the same number.
    _currentPos = unknown;
    _selectedValue = value;
    // On an endless wheel from 10, the value 13 stands at place 3.
    int place = _isClamped ? Maths::Clamp(value, _minValue, _maxValue - 1) : value - _minValue;
    _clampedValue = place;
    float x = -_spacing * float(place);
    // Moved along, so that the jump isn't measured as speed.
    _previousX = x;
    _content->SetAnchoredPosition({x, 0});
    UpdateNumbers();
}

void NumberScroller::ControllerScroll(float amount)
{
    _velocity = amount;
    // Makes SlowDown brake harder and leave out the settling until the wheel is slow.
    _isControllerScrolling = true;
}

void NumberScroller::InitialiseNumbers()
{
    if (!_template) return;
    _currentPos = unknown;
    _spacing = _template->Place().Width();
    _color = _template->Color();
    (*_numbers)[0] = _template;
    _template->Self().SetName("num0");
    for (int i = 1; i < labelCount; ++i) {
        // Labels that exist are kept, so calling this again only fills gaps.
        if ((*_numbers)[i]) continue;
        Object& copy = _template->Self().Clone(_template->Self().Parent());
        copy.SetName("num" + std::to_string(i));
        // Unseen until ShowDepth gives it its size.
        copy.SetLocalScale(glm::vec3(0));
        (*_numbers)[i] = copy.Get<Label>();
    }
}

int NumberScroller::ValueAt(int place) const
{
    if (_isClamped) return place;
    int range = _maxValue - _minValue;
    // For 1 to 13 the range is 12: place 12 shows 1 again and place -1 shows 12. An empty range
    // gives the minimum instead of wrapping by zero.
    return range > 0 ? _minValue + Maths::Wrap(place, range) : _minValue;
}

// A clamped wheel has nothing beyond its ends.
void NumberScroller::ShowNumber(int place)
{
    // Neighbouring places fall on different labels of the ring, so labelCount places in a row use
    // each label once.
    Label& label = *(*_numbers)[Maths::Wrap(place, labelCount)];
    bool isShown = !_isClamped || (place >= _minValue && place < _maxValue);
    label.Self().SetActive(isShown);
    if (isShown) label.SetText(std::to_string(ValueAt(place)));
    label.Place().SetAnchoredX(_spacing * float(place));
}

// The farther from the middle, the smaller and paler.
void NumberScroller::ShowDepth(Label& label) const
{
    // -StripX() is the point of the strip that lies in the middle of the view.
    float distance = std::abs(-StripX() - label.Place().AnchoredPosition().x);
    // With a spacing of 100 and a visible range of 3, the next number gets (12.5 + 100) / 300 =
    // 0.375, so the curve is read at 0.625.
    float share = (_spacing * 0.125f + distance) / (_spacing * _visibleRange);
    float near = _falloff.At(1 - Maths::Clamp(share, 0, 1));
    label.Self().SetLocalScale(glm::vec3(_minScale + (1 - _minScale) * near));
    label.SetColor({glm::vec3(_color), near});
}

void NumberScroller::UpdateNumbers()
{
    if (!_numbers->front() || _spacing <= 0) return;
    // The slot nearest to the middle: with a spacing of 100 and the strip at -260, 310 / 100
    // rounds down to 3.
    int place = int(std::floor((_spacing * 0.5f - StripX()) / _spacing));
    bool isNew = place != _currentPos;
    _clampedValue = place;
    _currentPos = place;
    if (isNew)
        for (int i = 0; i < labelCount; ++i) ShowNumber(place + i - labelCount / 2);
    // Sizes follow every small movement, while texts change only with the place.
    for (const Ref<Label>& label : *_numbers) ShowDepth(*label);
    // The first update after enabling makes no sound, though it still raises the event.
    bool isHeard = isNew && _hasBeenSetUp;
    _hasBeenSetUp = true;
    if (!isNew) return;
    if (isHeard) GameData::audio().sfx_UiSliderNotch()->Play();
    _selectedValue = _isClamped ? SelectedValue() : ValueAt(place);
    onValueChanged.Raise(float(_selectedValue));
}

void NumberScroller::SetContentAnchoredPosition(float x)
{
    float way = x - StripX();
    // Movements below 0.00001 units are dropped and refresh nothing.
    if (way * way < 1e-10f) return;
    _content->SetAnchoredX(x);
    UpdateNumbers();
}

std::array<Rect, 2> NumberScroller::Bounds() const
{
    Rect view = viewRect().Inside(), strip;
    if (!_content) return {view, strip};
    // Both rectangles are given in the view's own coordinates, so they can be compared.
    glm::mat4 toView = glm::inverse(viewRect().Self().ToWorld());
    auto corners = _content->Corners();
    strip.low = strip.high = glm::vec2(toView * glm::vec4(corners[0], 1));
    for (const glm::vec3& corner : corners) {
        glm::vec2 place = glm::vec2(toView * glm::vec4(corner, 1));
        strip = {glm::min(strip.low, place), glm::max(strip.high, place)};
    }
    // A strip that is smaller than its window counts as large as the window.
    glm::vec2 missing = glm::max(view.Size() - strip.Size(), 0.0f);
    // The pivot decides where the missing size goes: at pivot 0 the low edge stays and the strip
    // grows at its high end.
    glm::vec2 center = strip.Center() - missing * (_content->Pivot() - 0.5f);
    glm::vec2 half = (strip.Size() + missing) * 0.5f;
    return {view, {center - half, center + half}};
}

float NumberScroller::CalculateOffset(float delta) const
{
    if (_movementType == MovementType::Unrestricted) return 0;
    auto [view, strip] = Bounds();
    // Gives what must be added to bring the strip's edge back to the view's: a view from -150 and
    // a strip from -100 give -50.
    if (view.low.x < strip.low.x + delta) return view.low.x - (strip.low.x + delta);
    if (view.high.x > strip.high.x + delta) return view.high.x - (strip.high.x + delta);
    return 0;
}

glm::vec2 NumberScroller::normalizedPosition() const
{
    auto [view, strip] = Bounds();
    glm::vec2 position;
    for (int axis = 0; axis < 2; ++axis) {
        float room = strip.Size()[axis] - view.Size()[axis];
        // 0 when the low edges meet, 1 when the high edges do. Without room to scroll it can only
        // be 0 or 1.
        position[axis] = room > 0 ? (view.low[axis] - strip.low[axis]) / room : float(view.low[axis] > strip.low[axis]);
    }
    return position;
}

void NumberScroller::SetNormalizedPosition(float value, int axis)
{
    auto [view, strip] = Bounds();
    float room = strip.Size()[axis] - view.Size()[axis];
    // The reverse of normalizedPosition: the strip's low edge belongs at view.low - value * room.
    float way = view.low[axis] - value * room - strip.low[axis];
    if (std::abs(way) <= 0.01f) return;
    glm::vec2 position = _content->AnchoredPosition();
    position[axis] += way;
    _content->SetAnchoredPosition(position);
    _velocity = 0;
    UpdateNumbers();
}

void NumberScroller::OnDragPrepared(const PointerEvent& event)
{
    if (event.button == PointerButton::Left) _velocity = 1; // whatever was touched settles again
}

void NumberScroller::OnDragBegin(const PointerEvent& event)
{
    if (event.button != PointerButton::Left || !IsUsable()) return;
    _pointerStart = viewRect().FromPixel(event.pixel).x;
    _contentStart = StripX();
    _isDragging = true;
}

void NumberScroller::OnDrag(const PointerEvent& event)
{
    if (!_isDragging || !IsUsable()) return;
    float x = _contentStart + viewRect().FromPixel(event.pixel).x - _pointerStart;
    // Keeps the strip's edges from being dragged into the view, unless movement is free.
    x += CalculateOffset(x - StripX());
    // Beyond an end, only a drag that leads back is let through.
    if (_isClamped && _clampedValue < _minValue && x > StripX()) return;
    if (_isClamped && _clampedValue >= _maxValue && x < StripX()) return;
    SetContentAnchoredPosition(x);
}

void NumberScroller::OnDragEnd(const PointerEvent& event)
{
    if (event.button == PointerButton::Left) _isDragging = false;
}

void NumberScroller::OnWheel(const PointerEvent& event)
{
    if (!IsUsable()) return;
    // The stronger axis counts, with the vertical one reversed.
    float way = std::abs(event.wheel.y) > std::abs(event.wheel.x) ? -event.wheel.y : event.wheel.x;
    float x = StripX() + Maths::Clamp(way, -1, 1) * _scrollSensitivity;
    if (_movementType == MovementType::Clamped) x += CalculateOffset(x - StripX());
    SetContentAnchoredPosition(x);
    if (_velocity == 0) _velocity = 1; // it settles on a number again
}

void NumberScroller::OnClick(const PointerEvent& event)
{
    if (_isDragging || event.isDrag || !IsUsable()) return;
    const float fromMiddle = viewRect().FromPixel(event.pixel).x - viewRect().Inside().Center().x;
    // A click to the right sends the strip left: 100 units from the middle at a spacing of 80 add
    // -120 to the speed.
    _velocity = _velocity + fromMiddle * _spacing * -0.015f;
}

void NumberScroller::LateStep()
{
    float delta = float(Clock::Delta());
    // A delta of 0 would break the division below.
    if (!_content || delta <= 0) return;
    float offset = CalculateOffset(0);
    if (_isDragging && _hasInertia) {
        float speed = (StripX() - _previousX) / delta;
        // The drag's speed is blended in over several frames, so the wheel coasts on when let go.
        _velocity = Maths::Blend(*_velocity, speed, 10 * delta);
    }
    // A velocity of exactly 0 marks a wheel at rest, which is why the handlers set 1 to wake it.
    if (!_isDragging && (offset != 0 || _velocity != 0)) {
        // The ends come first, so that a speed turned back there is braked in the same frame.
        float x = SlowDown(HoldBackAtEnds(StripX()));
        if (_velocity != 0) {
            x += _velocity * delta;
            if (_movementType == MovementType::Clamped) x += CalculateOffset(x - StripX());
        }
        SetContentAnchoredPosition(x);
    }
    _previousX = StripX();
}

// What coasts beyond an end of a clamped wheel is turned back.
float NumberScroller::HoldBackAtEnds(float x)
{
    if (!_isClamped) return x;
    if (_clampedValue < _minValue) {
        if (_velocity > 0) _velocity = -endSpeed;
        // Held half a slot before the first number: with a minimum of 0 and a spacing of 100, x
        // goes no higher than 50.
        return std::min(x, -_spacing * (float(_minValue) - 0.5f));
    }
    if (_clampedValue >= _maxValue) {
        if (_velocity < 0) _velocity = endSpeed;
        return std::max(x, -_spacing * (float(_maxValue) - 0.5f));
    }
    return x;
}

// Slow enough, it is pulled to the number in the middle and stops there. Gives the strip's place.
float NumberScroller::SlowDown(float x)
{
    float delta = float(Clock::Delta());
    if (!_hasInertia) {
        _velocity = 0;
    } else if (_isControllerScrolling) {
        // Raising the rate to the frame's time makes the braking independent of the frame rate.
        _velocity = _velocity * std::pow(_decelerationRate * 0.25f, delta);
        if (std::abs(_velocity) < 50) _isControllerScrolling = false;
    } else {
        _velocity = _velocity * std::pow(_decelerationRate, delta);
        if (std::abs(_velocity) >= settlingSpeed) return x;
        // On a clamped wheel the target is a legal number even when the strip stands beyond an
        // end.
        int place = _isClamped ? SelectedValue() : *_currentPos;
        // With the strip at -260 and number 3 at 300, the distance is -40, which speeds the strip
        // left towards -300.
        float number = _spacing * float(place), distance = -x - number;
        if (std::abs(distance) < snapDistance) {
            _velocity = 0;
            // The exact place, so no rest of the distance stays behind.
            return -number;
        }
        _velocity = Maths::Clamp(_velocity + distance, -pull, pull);
    }
    return x;
}

void NumberScroller::Enabled()
{
    // Set before UpdateNumbers, which keeps the wheel silent as it appears.
    _hasBeenSetUp = false;
    if (!_content) return;
    if (!_numbers->front()) InitialiseNumbers();
    UpdateNumbers();
}

void NumberScroller::Read(const LayoutNode& settings)
{
    settings.Link("content", _content);
    settings.Link("view", _view);
    settings.Link("number", _template);
    settings.Read(
        "movement", _movementType,
        {{"free", MovementType::Unrestricted}, {"elastic", MovementType::Elastic}, {"clamped", MovementType::Clamped}});
    settings.Read("inertia", _hasInertia);
    settings.Read("deceleration", _decelerationRate);
    settings.Read("sensitivity", _scrollSensitivity);
    settings.Read("clamped", _isClamped);
    settings.Read("min", _minValue);
    settings.Read("max", _maxValue);
    settings.Read("visible-range", _visibleRange);
    settings.Read("smallest", _minScale);
    glm::vec4 falloff{0, 0, 1, 1}; // the curve's height at 0, 1/3, 2/3 and 1
    settings.Read("falloff", falloff);
    // ShowDepth reads it from 0, the farthest visible number, towards 1, the middle.
    _falloff = Curve::Through({{0, falloff.x}, {1 / 3.0f, falloff.y}, {2 / 3.0f, falloff.z}, {1, falloff.w}});
}
