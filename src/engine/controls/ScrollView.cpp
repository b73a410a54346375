/*
 * Moves a content rectangle behind a view by drag, wheel, inertia or code. The handlers mostly
 * record what is wanted; LateStep turns wheel distance and velocity into movement once a frame,
 * while a drag moves the content directly. Overshoot is the shared measure of how far a position
 * lies beyond the ends, and MoveTo applies the result, leaves locked axes alone and tells subclass
 * and listeners.
 */
#include "engine/controls/ScrollView.h"
#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/canvas/LayoutNode.h"

namespace {
constexpr float slowDown = 0.135f; // of the velocity is left after a second
constexpr float spring = 0.1f;     // seconds that an elastic content needs to come back
constexpr float notches = 10;      // in a whole unit of the wheel
constexpr float wheelPace = 14;    // share a second of what the wheel still has to go

// A pull beyond the end goes ever harder.
float Pulled(float beyond, float room)
{
    // Nears the room but never reaches it: 100 beyond in a room of 400 shows as about 48. The
    // check for 0 also avoids 0 / 0 in a view without size.
    return beyond == 0 ? 0 : (1 - 1 / (std::abs(beyond) * 0.55f / room + 1)) * room * (beyond > 0 ? 1.0f : -1.0f);
}
} // namespace

void ScrollView::SetContent(Rectangle* content)
{
    _content = content;
    Stop();
}

void ScrollView::Stop()
{
    *_velocity = *_wheelLeft = glm::vec2(0);
}

Rect ScrollView::ContentRect() const
{
    // Takes only the content's own position and scale into account, so it has to be an unrotated
    // direct child of the view. Callers make sure that there is a content.
    Rect inside = _content->Inside();
    glm::vec2 scale(_content->Self().LocalScale());
    glm::vec2 place(_content->Self().LocalPosition());
    return {place + inside.low * scale, place + inside.high * scale};
}

glm::vec2 ScrollView::Overshoot(glm::vec2 moved) const
{
    glm::vec2 back(0);
    if (!_content || _movement == Movement::Free) return back;
    Rect view = Place().Inside(), content = ContentRect();
    content = {content.low + moved, content.high + moved};
    // Content that fits sticks to the left, and below to the top. If its upper edge is at 90 in a
    // view that ends at 100, back.y is 10.
    if (content.low.x > view.low.x || content.Width() <= view.Width())
        back.x = view.low.x - content.low.x;
    else if (content.high.x < view.high.x)
        back.x = view.high.x - content.high.x;
    if (content.high.y < view.high.y || content.Height() <= view.Height())
        back.y = view.high.y - content.high.y;
    else if (content.low.y > view.low.y)
        back.y = view.low.y - content.low.y;
    return back * glm::vec2(_scrolls);
}

void ScrollView::MoveTo(glm::vec2 position)
{
    glm::vec2 before = _content->AnchoredPosition();
    glm::vec2 to = glm::mix(before, position, glm::vec2(_scrolls));
    // No movement, no event. Otherwise ContentMoved comes first, so that listeners of Scrolled
    // find a subclass already up to date.
    if (to == before) return;
    _content->SetAnchoredPosition(to);
    ContentMoved();
    Scrolled.Raise();
}

glm::vec2 ScrollView::NormalizedPosition() const
{
    if (!_content) return {0, 1};
    Rect view = Place().Inside(), content = ContentRect();
    glm::vec2 hidden = content.Size() - view.Size();
    return {hidden.x > 0 ? (view.low.x - content.low.x) / hidden.x : 0,
            hidden.y > 0 ? (view.low.y - content.low.y) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(glm::vec2 position)
{
    if (!_content) return;
    Rect view = Place().Inside(), content = ContentRect();
    glm::vec2 hidden = glm::max(content.Size() - view.Size(), 0.0f);
    MoveTo(_content->AnchoredPosition() + view.low - hidden * position - content.low);
}

void ScrollView::ScrollBy(glm::vec2 units)
{
    if (_content) MoveTo(_content->AnchoredPosition() + units);
}

void ScrollView::ShowElement(const Rectangle& element, float margin, Way way)
{
    if (!_content) return;
    glm::vec2 center = element.CenterIn(Place()), half = element.Size() * 0.5f + margin;
    Rect view = Place().Inside();
    glm::vec2 by = glm::min(view.high - (center + half), 0.0f);
    // Comes second and so wins: an element that sticks out on both sides shows its left or lower
    // end.
    for (int axis = 0; axis < 2; ++axis)
        if (center[axis] - half[axis] < view.low[axis]) by[axis] = view.low[axis] - center[axis] + half[axis];
    by = (by + Overshoot(by)) * glm::vec2(_scrolls);
    // Before the glide is set, as Stop clears _wheelLeft too.
    Stop();
    if (way == Way::Smoothly)
        _wheelLeft = by;
    else
        MoveTo(_content->AnchoredPosition() + by);
}

void ScrollView::LateStep()
{
    if (!_content) return;
    float delta = float(Clock::Delta());
    if (*_wheelLeft != glm::vec2(0)) {
        // A share of the rest, so it slows down by itself: of 100 units, a frame of 0.02 s takes
        // 28. The last unit goes in one step, or it would never end.
        glm::vec2 by = *_wheelLeft * std::min(delta * wheelPace, 1.0f);
        if (glm::length(*_wheelLeft) < 1) by = *_wheelLeft;
        *_wheelLeft -= by;
        glm::vec2 back = Overshoot(by);
        // At an end the remaining way is dropped, or it would hold up movement in the other
        // direction.
        if (back != glm::vec2(0)) *_wheelLeft = glm::vec2(0);
        MoveTo(_content->AnchoredPosition() + by + back);
        return;
    }
    glm::vec2 at = _content->AnchoredPosition();
    if (_isDragged) {
        // Smoothed over several frames, so that one jerky frame doesn't decide how fast the
        // content runs on after release. A frame without time would divide by zero.
        if (delta > 0 && _hasInertia)
            *_velocity = glm::mix(*_velocity, (at - *_last) / delta, std::min(delta * 20, 1.0f));
        _last = at;
        return;
    }
    glm::vec2 back = Overshoot(glm::vec2(0));
    if (back == glm::vec2(0) && *_velocity == glm::vec2(0)) return;
    for (int axis = 0; axis < 2; ++axis) {
        float& velocity = (*_velocity)[axis];
        if (_movement == Movement::Elastic && back[axis] != 0) {
            float target = at[axis] + back[axis];
            at[axis] = Maths::Follow(at[axis], target, velocity, spring, delta);
            // Settles exactly on the end, so that Overshoot gives 0 and the view comes to rest.
            if (std::abs(target - at[axis]) < 0.1f) at[axis] = target, velocity = 0;
        } else {
            // The power makes it independent of the frame rate: 300 units a second become 40.5
            // after one second, in however many steps.
            velocity *= _hasInertia ? std::pow(slowDown, delta) : 0;
            if (std::abs(velocity) < 1) velocity = 0;
            at[axis] += velocity * delta;
        }
    }
    if (_movement == Movement::Clamped) {
        // Checks the position before it is taken, so a clamped content isn't seen beyond its ends.
        glm::vec2 over = Overshoot(at - _content->AnchoredPosition());
        at += over;
        if (over != glm::vec2(0)) _velocity = glm::vec2(0);
    }
    MoveTo(at);
}

void ScrollView::Disabled()
{
    _isDragged = false;
    Stop();
}

void ScrollView::OnDragPrepared(const PointerEvent& event)
{
    if (event.button == PointerButton::Left) Stop();
}

void ScrollView::OnDragBegin(const PointerEvent& event)
{
    if (event.button != PointerButton::Left || !_content) return;
    _isDragged = true;
    // From where the button went down, so the way up to the threshold isn't lost.
    _dragStart = Place().FromPixel(event.pressedAt);
    _contentStart = _last = _content->AnchoredPosition();
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    if (!_isDragged || !_content) return;
    // Reckoned from the start of the drag, not from the last event, so the content meets the
    // pointer again after being held back at an end.
    glm::vec2 to = *_contentStart + Place().FromPixel(event.pixel) - *_dragStart;
    glm::vec2 back = Overshoot(to - _content->AnchoredPosition());
    to += back;
    // back points inwards; taking the damped part away again puts the content that far outside.
    if (_movement == Movement::Elastic)
        to -= glm::vec2(Pulled(back.x, Place().Width()), Pulled(back.y, Place().Height()));
    MoveTo(to);
}

void ScrollView::OnDragEnd(const PointerEvent& event)
{
    _isDragged = false;
}

void ScrollView::OnWheel(const PointerEvent& event)
{
    Wheeled.Raise();
    // Wheel down is negative and makes y grow: -0.1 gives one notch, 90 units by default. A view
    // that only scrolls across turns it into sideways movement.
    float way = -event.wheel.y * notches * _notch;
    _velocity = glm::vec2(0);
    *_wheelLeft += _scrolls.y ? glm::vec2(0, way) : glm::vec2(-way, 0);
}

void ScrollView::Read(const LayoutNode& settings)
{
    settings.Read("movement", _movement,
                  {{"free", Movement::Free}, {"elastic", Movement::Elastic}, {"clamped", Movement::Clamped}});
    settings.Read("scrolls", _scrolls,
                  {{"horizontal", {true, false}}, {"vertical", {false, true}}, {"both", {true, true}}});
    settings.Read("inertia", _hasInertia);
    settings.Read("notch", _notch);
    settings.Link("content", _content);
}
