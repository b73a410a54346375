#include "engine/controls/EventSystem.h"
#include "engine/base/Clock.h"
#include "engine/base/Contain.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Mask.h"
#include "engine/controls/Selectable.h"
#include "engine/scene/Loop.h"
#include <utility>

namespace {
constexpr float dragThreshold = 8; // canvas units
constexpr double firstRepeat = 0.5, nextRepeat = 0.1;
constexpr double doublePress = 0.35; // seconds at most from one press to the next

bool IsSamePlace(glm::vec2 pixel, glm::vec2 other)
{
    return glm::distance(pixel, other) < dragThreshold * Canvas::ScreenPixelsPerUnit();
}

// Of two presses at once the second means what the first one reached, as in a double click. What has come to its place
// since nobody has seen yet: that isn't pressed.
class LastPress {
public:
    bool IsFollowedBy(Object* target, glm::vec2 at = {}) // none: what no control covers
    {
        const double now = Clock::Unscaled();
        const bool isSecond = now - _time < doublePress && IsSamePlace(at, _at);
        const std::string path = target ? target->Path() : "";
        const bool isThere = _target ? _target == target : path == _path; // a list may have built it anew
        const bool isSame = !std::exchange(_isOver, false) && isThere;
        _target = target;
        _path = path;
        _at = at;
        _time = now;
        return !isSecond || isSame;
    }
    void End() { _isOver = true; }

private:
    Ref<Object> _target;
    std::string _path;
    bool _isOver = false; // the target stands for something else now
    glm::vec2 _at{0};
    double _time = -doublePress;
};

struct Press {
    Ref<Object> pressed, clicked, dragged;
    glm::vec2 at{0};
    bool isDown = false, isDrag = false;
};

struct State {
    Ref<Object> selected, lastSelected;
    std::vector<Ref<Object>> hovered; // the topmost first, then what it stands on
    std::vector<Ref<Object>> nowHovered;
    Press presses[3];
    LastPress lastClick, lastSubmit;
    bool isPressMeant = true;
    glm::vec2 pointer{0};
    Ref<Object> hit; // at the pointer, as long as nothing changes
    unsigned hitAsOf = 0;
    glm::vec2 hitPixel{0};
    Direction moving = Direction::None;
    double nextMove = 0;
    bool isByKeys = false;
};

State& Now()
{
    static State& now = *new State;
    return now;
}

// Tells all components of the object that handle this event. The call may change or destroy anything.
template <class Handler, class Call> bool Tell(Object& object, Call call)
{
    std::vector<std::pair<Ref<Component>, Handler*>> handlers;
    for (const auto& component : object.Components())
        if (component->IsEnabledInTree())
            if (auto* handler = dynamic_cast<Handler*>(component.get())) handlers.emplace_back(*component, handler);
    for (auto& [component, handler] : handlers)
        if (component && component->IsEnabledInTree()) Contain("Input", &component->Self(), [&] { call(*handler); });
    return !handlers.empty();
}

template <class Handler> Object* FindHandler(Object* from)
{
    for (Object* object = from; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (component->IsEnabledInTree() && dynamic_cast<Handler*>(component.get())) return object;
    return nullptr;
}

bool IsOff(const Object& object) // a control that takes no hits
{
    auto* control = object.Get<Selectable>();
    return control && !control->IsEnabled();
}

Graphic* HitBelow(const Object& object, glm::vec2 pixel, bool blocks, bool isStart)
{
    Rectangle* place = object.OwnRectangle();
    if (place) {
        Canvas* canvas = place->OwnCanvas();
        if (!isStart && canvas && canvas->IsEnabled()) return nullptr; // it has its own turn
        if (Group* group = place->OwnGroup(); group && group->IsEnabled())
            blocks = (group->IgnoresAbove() || blocks) && group->BlocksInput();
        if (Mask* mask = place->OwnMask(); mask && mask->IsEnabled() && !mask->IsHitAt(place->FromPixel(pixel)))
            return nullptr;
    }
    for (int i = object.ChildCount(); i-- > 0;)
        if (object.Child(i).IsActive())
            if (Graphic* hit = HitBelow(object.Child(i), pixel, blocks, false)) return hit;
    if (!place || !blocks) return nullptr;
    Graphic* top = nullptr;
    for (Graphic* graphic = place->FirstGraphic(); graphic; graphic = graphic->Next())
        if (graphic->IsEnabled() && graphic->TakesPointer() && graphic->IsHitAt(place->FromPixel(pixel))) top = graphic;
    return top && !IsOff(object) ? top : nullptr;
}

// Who is left hears it first, then who is entered.
void Hover(Object* hit, const PointerEvent& event)
{
    State& now = Now();
    now.nowHovered.clear();
    for (Object* object = hit; object; object = object->Parent()) now.nowHovered.push_back(object);
    if (now.nowHovered == now.hovered) return;
    std::vector<Ref<Object>> before = now.hovered, after = now.nowHovered;
    now.hovered = after;
    auto isIn = [](const std::vector<Ref<Object>>& list, const Ref<Object>& one) {
        return std::find(list.begin(), list.end(), one) != list.end();
    };
    for (const Ref<Object>& object : before)
        if (object && !isIn(after, object))
            Tell<HoverHandler>(*object, [&](HoverHandler& one) { one.OnPointerExit(event); });
    for (const Ref<Object>& object : after)
        if (object && !isIn(before, object))
            Tell<HoverHandler>(*object, [&](HoverHandler& one) { one.OnPointerEnter(event); });
}

void Down(Press& press, Object* hit, PointerEvent event)
{
    Now().isByKeys = false;
    press = {FindHandler<PressHandler>(hit),
             FindHandler<ClickHandler>(hit),
             FindHandler<DragHandler>(hit),
             event.pixel,
             true,
             false};
    Now().isPressMeant = Now().lastClick.IsFollowedBy(press.clicked.Get(), event.pixel);
    if (!Now().isPressMeant) press.clicked = nullptr;
    if (FindHandler<SelectHandler>(hit) != Now().selected) EventSystem::Select(nullptr);
    if (press.dragged) Tell<DragHandler>(*press.dragged, [&](DragHandler& one) { one.OnDragPrepared(event); });
    if (press.pressed) Tell<PressHandler>(*press.pressed, [&](PressHandler& one) { one.OnPointerDown(event); });
}

void Drag(Press& press, const PointerEvent& event)
{
    if (!press.dragged) return;
    if (!press.isDrag) {
        if (IsSamePlace(event.pixel, press.at)) return;
        press.isDrag = true;
        Tell<DragHandler>(*press.dragged, [&](DragHandler& one) { one.OnDragBegin(event); });
        if (press.pressed && press.pressed != press.dragged) { // what was pressed lets go, and isn't clicked
            Ref<Object> pressed = press.pressed;
            press.pressed = press.clicked = nullptr;
            Tell<PressHandler>(*pressed, [&](PressHandler& one) { one.OnPointerUp(event); });
        }
        if (press.clicked != press.dragged) press.clicked = nullptr;
    }
    if (press.dragged && event.movement != glm::vec2(0))
        Tell<DragHandler>(*press.dragged, [&](DragHandler& one) { one.OnDrag(event); });
}

void Up(Press& press, Object* hit, const PointerEvent& event)
{
    Press ended = press;
    Ref<Object> under = FindHandler<ClickHandler>(hit);
    press = {};
    if (ended.pressed) Tell<PressHandler>(*ended.pressed, [&](PressHandler& one) { one.OnPointerUp(event); });
    if (ended.clicked && ended.clicked == under)
        Tell<ClickHandler>(*ended.clicked, [&](ClickHandler& one) { one.OnClick(event); });
    if (ended.isDrag && ended.dragged)
        Tell<DragHandler>(*ended.dragged, [&](DragHandler& one) { one.OnDragEnd(event); });
}

Object* ObjectUnderPointer()
{
    State& now = Now();
    if (!Input::IsPointerInside()) return nullptr;
    if (now.hitAsOf != Canvas::Changes() || now.hitPixel != Input::Pointer()) {
        Graphic* graphic = EventSystem::HitAt(Input::Pointer());
        now.hit = graphic ? &graphic->Self() : nullptr;
        now.hitPixel = Input::Pointer();
        now.hitAsOf = Canvas::Changes();
    }
    return now.hit.Get();
}

void RunPointer()
{
    State& now = Now();
    PointerEvent event;
    event.pixel = Input::Pointer();
    event.movement = event.pixel - now.pointer;
    event.time = Clock::Unscaled();
    now.pointer = event.pixel;
    Hover(ObjectUnderPointer(), event);
    for (int i = 0; i < 3; ++i) {
        Press& press = now.presses[i];
        event.button = PointerButton(i);
        event.pressedAt = press.isDown ? press.at : event.pixel;
        if (Input::IsPressed(event.button)) Down(press, ObjectUnderPointer(), event);
        if (press.isDown) Drag(press, event);
        event.isDrag = press.isDrag;
        if (press.isDown && !Input::IsHeld(event.button)) Up(press, ObjectUnderPointer(), event);
    }
    if (float wheel = Input::Wheel(); wheel != 0) {
        event.wheel = {0, wheel};
        if (Object* over = FindHandler<WheelHandler>(ObjectUnderPointer()))
            Tell<WheelHandler>(*over, [&](WheelHandler& one) { one.OnWheel(event); });
    }
}

Direction Wanted()
{
    glm::vec2 way(Input::Axis("Horizontal"), Input::Axis("Vertical"));
    if (std::max(std::abs(way.x), std::abs(way.y)) < 0.6f) return Direction::None;
    if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? Direction::Right : Direction::Left;
    return way.y > 0 ? Direction::Up : Direction::Down;
}

void RunKeys()
{
    State& now = Now();
    Direction wanted = Wanted();
    bool isNew = wanted != now.moving;
    now.moving = wanted;
    now.isByKeys |= wanted != Direction::None || Input::IsPressed("Submit");
    if (wanted != Direction::None || !Input::Written().empty()) now.lastSubmit = {}; // the player chooses anew
    if (wanted != Direction::None && (isNew || Clock::Unscaled() >= now.nextMove - Clock::tolerance)) {
        now.nextMove = Clock::Unscaled() + (isNew ? firstRepeat : nextRepeat);
        if (now.selected)
            Tell<MoveHandler>(*now.selected, [&](MoveHandler& one) { one.OnMove(wanted); });
        else if (now.lastSelected && now.lastSelected->IsActiveInTree())
            EventSystem::Select(now.lastSelected.Get(), wanted);
    }
    if (now.selected && Input::IsPressed("Submit") && now.lastSubmit.IsFollowedBy(now.selected.Get()))
        Tell<SubmitHandler>(*now.selected, [](SubmitHandler& one) { one.OnSubmit(); });
    if (now.selected && Input::IsPressed(KeyCode::Escape))
        Tell<CancelHandler>(*now.selected, [](CancelHandler& one) { one.OnCancel(); });
}

void RunEvents()
{
    Rectangle::LayoutAll(); // what arrived in this frame is hit where it will be seen
    RunPointer();
    RunKeys();
}
} // namespace

Event<> EventSystem::SelectionChanged;

void EventSystem::Init()
{
    static bool isJoined = false;
    if (std::exchange(isJoined, true)) return;
    Loop::Join(Phase::InterfaceEvents, RunEvents);
    Loop::JoinReset(Reset);
}

void EventSystem::Reset()
{
    Now() = {};
}

bool EventSystem::IsByKeys()
{
    return Now().isByKeys;
}

Object* EventSystem::Selected()
{
    return Now().selected.Get();
}

void EventSystem::Select(Object* object, Direction move)
{
    State& now = Now();
    if (now.selected == object) return;
    Ref<Object> before = now.selected;
    now.selected = object;
    if (object) now.lastSelected = object;
    if (before) Tell<SelectHandler>(*before, [](SelectHandler& one) { one.OnDeselect(); });
    if (now.selected && now.selected == object)
        Tell<SelectHandler>(*object, [&](SelectHandler& one) { one.OnSelect({move}); });
    SelectionChanged.Raise();
}

Graphic* EventSystem::HitAt(glm::vec2 pixel)
{
    const auto& canvases = Canvas::All();
    for (std::size_t i = canvases.size(); i-- > 0;) {
        Canvas& canvas = *canvases[i];
        if (!canvas.IsEnabledInTree() || canvas.GetMode() == Canvas::Mode::World) continue;
        bool blocks = !canvas.Self().Parent() || Group::BlocksInputAt(*canvas.Self().Parent());
        if (Graphic* hit = HitBelow(canvas.Self(), pixel, blocks, true)) return hit;
    }
    return nullptr;
}

bool EventSystem::IsPressMeant()
{
    return Now().isPressMeant;
}

void EventSystem::EndPress()
{
    Now().lastClick.End();
    Now().lastSubmit.End();
}

Object* EventSystem::Pressed()
{
    return Now().presses[0].pressed.Get();
}
