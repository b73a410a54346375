/*
 * Gives a control its looks and its place in keyboard navigation. Pointer and selection events set
 * flags, CurrentState derives one state from them, and RefreshState passes changes on to
 * ShowState, which animates the target graphic. Enabled controls are kept in a shared list, in
 * which FindInDirection looks for the next one when OnMove asks for a neighbour.
 */
#include "engine/controls/Selectable.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScrollView.h"
#include <algorithm>

namespace {
std::vector<Selectable*>& Active()
{
    // Never destroyed, so controls that are disabled while the program ends still find it.
    static auto& active = *new std::vector<Selectable*>;
    return active;
}

glm::vec2 WayOf(Direction direction)
{
    switch (direction) {
    case Direction::Left:
        return {-1, 0};
    case Direction::Right:
        return {1, 0};
    case Direction::Up:
        return {0, 1};
    case Direction::Down:
        return {0, -1};
    default:
        return {0, 0};
    }
}

// Animates a single number of a Graphic through the given getter and setter. The cast is
// unchecked, so the target must be a Graphic.
template <auto Get, auto Set> constexpr TweenChannel number{
    1,
    [](const Referable& target, float* values) { *values = (static_cast<const Graphic&>(target).*Get)(); },
    [](Referable& target, const float* values) { (static_cast<Graphic&>(target).*Set)(*values); },
};

constexpr TweenChannel tintChannel{
    4,
    [](const Referable& target, float* values) {
        std::copy_n(&static_cast<const Graphic&>(target).Tint().x, 4, values);
    },
    [](Referable& target, const float* values) {
        static_cast<Graphic&>(target).SetTint({values[0], values[1], values[2], values[3]});
    },
};
} // namespace

// Empty until SetReach is called, and then FindInDirection leaves no control out on its account.
static std::function<bool(const Selectable& control)>& Reach()
{
    static auto& reach = *new std::function<bool(const Selectable& control)>;
    return reach;
}

void Selectable::SetReach(std::function<bool(const Selectable& control)> isReachable)
{
    Reach() = std::move(isReachable);
}

const std::vector<Selectable*>& Selectable::All()
{
    return Active();
}

bool Selectable::IsInteractable() const
{
    return _isInteractable && Group::IsInteractableAt(Self());
}

void Selectable::SetInteractable(bool interactable)
{
    _isInteractable = interactable;
    RefreshState();
}

void Selectable::SetTargetGraphic(Graphic* graphic)
{
    _target = graphic;
    RefreshState(true);
}

void Selectable::SetMarksSelection(bool marks)
{
    _marksSelection = marks;
    RefreshState(true);
}

void Selectable::SetTransition(Transition transition)
{
    _transition = transition;
    // ShowState leaves colors alone without a transition, so the last tint would stay if it
    // weren't taken back here.
    if (transition == Transition::None) ShowColors(State::Normal, true);
    RefreshState(true);
}

void Selectable::SetColors(const Colors& colors)
{
    _colors = colors;
    RefreshState(true);
}

void Selectable::Select()
{
    if (IsEnabled()) EventSystem::Select(&Self());
}

bool Selectable::IsSelected() const
{
    return EventSystem::Selected() == &Self();
}

// The order is the precedence. A held button shows as pressed only while the pointer is over the
// control, and a selection made by pointer doesn't show as selected.
Selectable::State Selectable::CurrentState() const
{
    if (!IsInteractable()) return State::Disabled;
    if (_isShownPressed || (_isPressed && _isHovered)) return State::Pressed;
    if (IsSelected() && !_isByPointer) return State::Selected;
    return _isHovered ? State::Highlighted : State::Normal;
}

void Selectable::RefreshState(bool atOnce)
{
    // What changes while it is disabled isn't shown; Enabled catches up by refreshing at once.
    if (!IsEnabledInTree()) return;
    State state = CurrentState();
    if (state == _shown && !atOnce) return;
    _shown = state;
    ShowState(state, atOnce);
}

void Selectable::ShowState(State state, bool atOnce)
{
    if (!_target) return;
    bool isPressed = state == State::Pressed;
    // Otherwise the earlier animation would go on pulling at the same value.
    _sink.Kill();
    _sink = Tween::To(*_target, number<&Graphic::Pressed, &Graphic::SetPressed>, glm::vec4(isPressed),
                      isPressed ? 0.05 : 0.12);
    if (atOnce) _sink.Complete();
    _target->SetMarked(_marksSelection && state == State::Selected);
    if (_transition == Transition::Color) ShowColors(state, atOnce);
}

void Selectable::ShowColors(State state, bool atOnce)
{
    if (!_target) return;
    // Indexed by State, so the entries must keep its order. Disabled has the normal tint and
    // differs by the fade of the whole graphic.
    const glm::vec4 tints[] = {_colors.normal, _colors.highlighted, _colors.pressed, _colors.selected, _colors.normal};
    Graphic* whole = Place().FirstGraphic() ? Place().FirstGraphic() : _target.Get(); // with all that stands on it
    _tint.Kill();
    _fade.Kill();
    _tint = Tween::To(*_target, tintChannel, tints[int(state)], _colors.fade);
    _fade = Tween::To(*whole, number<&Graphic::Faded, &Graphic::SetFaded>, glm::vec4(state == State::Disabled),
                      _colors.fade);
    if (!atOnce) return;
    _tint.Complete();
    _fade.Complete();
}

void Selectable::ShowPressed(bool pressed)
{
    _isShownPressed = pressed;
    RefreshState();
}

Selectable* Selectable::Neighbour(Direction direction) const
{
    if (direction == Direction::None) return nullptr;
    bool isAcross = direction == Direction::Left || direction == Direction::Right;
    // In the order of Direction, less one for None, which has to be ruled out before.
    const Ref<Selectable>* all[] = {&_navigation.left, &_navigation.up, &_navigation.right, &_navigation.down};
    Selectable* named = all[int(direction) - 1]->Get();
    switch (_navigation.mode) {
    case Navigation::Mode::None:
        return nullptr;
    case Navigation::Mode::Horizontal:
        return isAcross ? FindInDirection(direction) : nullptr;
    case Navigation::Mode::Vertical:
        return isAcross ? nullptr : FindInDirection(direction);
    case Navigation::Mode::Automatic:
        // A link wins only while its control is enabled, else the search decides. Horizontal and
        // Vertical ignore links, and Explicit returns its link even if that is empty or disabled.
        return named && named->IsEnabledInTree() ? named : FindInDirection(direction);
    case Navigation::Mode::Explicit:
        break;
    }
    return named;
}

// From the middle of its edge on that side: the nearer and the straighter ahead, the better.
Selectable* Selectable::FindInDirection(Direction direction) const
{
    glm::vec2 way = WayOf(direction);
    Rect own = Place().Pixels();
    glm::vec2 from = own.Center() + way * own.Size() * 0.5f;
    Selectable* best = nullptr;
    float bestScore = 0;
    for (Selectable* other : Active()) {
        if (other == this || !other->IsEnabledInTree() || other->_navigation.mode == Navigation::Mode::None) continue;
        if (!other->IsInteractable() || (Reach() && !Reach()(*other))) continue;
        glm::vec2 to = other->Place().Pixels().Center() - from;
        float ahead = glm::dot(way, to);
        // Leaves out what lies beside or behind, and also a distance of 0, by which the score
        // would divide.
        if (ahead <= 0) continue;
        // The cosine of the angle divided by the distance: 100 straight ahead scores 0.01, while
        // 100 ahead and 100 aside scores 0.005, as much as 200 straight ahead. On a tie the one
        // enabled earlier stays.
        float score = ahead / glm::dot(to, to);
        if (score > bestScore) {
            bestScore = score;
            best = other;
        }
    }
    return best;
}

void Selectable::Read(const LayoutNode& settings)
{
    settings.Read("interactable", _isInteractable);
    settings.Read("marks-selection", _marksSelection);
    settings.Read("transition", _transition, {{"none", Transition::None}, {"color", Transition::Color}});
    using Mode = Navigation::Mode;
    settings.Read("navigation", _navigation.mode,
                  {{"none", Mode::None},
                   {"horizontal", Mode::Horizontal},
                   {"vertical", Mode::Vertical},
                   {"automatic", Mode::Automatic},
                   {"explicit", Mode::Explicit}});
    settings.Link("target", _target);
    settings.Link("left", _navigation.left);
    settings.Link("right", _navigation.right);
    settings.Link("up", _navigation.up);
    settings.Link("down", _navigation.down);
}

void Selectable::Created()
{
    if (!_target) _target = Place().FirstGraphic();
    // Only a graphic on the same object is made to take the pointer; one linked from elsewhere
    // keeps its setting.
    if (_target && &_target->Self() == &Self()) _target->SetTakesPointer(true);
}

void Selectable::Enabled()
{
    Active().push_back(this);
    Canvas::Redraw(); // it takes hits again
    // At once, since _shown may date from before it was disabled.
    RefreshState(true);
}

void Selectable::Disabled()
{
    std::erase(Active(), this);
    Canvas::Redraw();
    // Else it would come back looking hovered or pressed when enabled again.
    _isHovered = _isPressed = _isShownPressed = false;
    if (_target) _target->SetMarked(false); // it isn't told any more who is selected
}

void Selectable::OnPointerEnter(const PointerEvent& event)
{
    _isHovered = true;
    RefreshState();
}

void Selectable::OnPointerExit(const PointerEvent& event)
{
    _isHovered = false;
    RefreshState();
}

void Selectable::OnPointerDown(const PointerEvent& event)
{
    if (event.button != PointerButton::Left) return;
    _isPressed = true;
    if (IsInteractable() && _navigation.mode != Navigation::Mode::None) {
        Select();
        // After Select, because OnSelect sets this flag too. It also applies if the control was
        // already selected by keys.
        _isByPointer = true;
    }
    RefreshState();
}

void Selectable::OnPointerUp(const PointerEvent& event)
{
    if (event.button != PointerButton::Left) return;
    _isPressed = false;
    RefreshState();
}

void Selectable::OnSelect(const SelectEvent& event)
{
    // Neither a direction nor keys led here, so the selection isn't marked.
    _isByPointer = event.move == Direction::None && !EventSystem::IsByKeys();
    // Only arrows and sticks scroll the control into view; under the pointer it would slide away.
    auto* view = event.move != Direction::None ? Self().GetAbove<ScrollView>() : nullptr;
    if (view && view->FollowsSelection()) view->ShowElement(Place(), 30, ScrollView::Way::Smoothly);
    RefreshState();
}

void Selectable::OnDeselect()
{
    // The state comes from IsSelected, so EventSystem must have let go of this control before it
    // calls.
    RefreshState();
}

void Selectable::OnMove(Direction direction)
{
    // Checked again, as an explicit link may lead to a disabled control; the selection then stays
    // where it is.
    if (Selectable* next = Neighbour(direction); next && next->IsEnabledInTree())
        EventSystem::Select(&next->Self(), direction);
}
