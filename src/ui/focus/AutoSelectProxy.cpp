#include "ui/focus/AutoSelectProxy.h"
#include "engine/controls/EventSystem.h"
#include "engine/scene/Loop.h"

void AutoSelectProxy::Created()
{
    Selectable::Created();
    Place().SetInLayout(false);
}

const std::vector<Ref<Selectable>>* AutoSelectProxy::GetList(Direction direction) const
{
    switch (direction) {
    case Direction::Down:
        return &down;
    case Direction::Up:
        return &up;
    case Direction::Left:
        return &left;
    case Direction::Right:
        return &right;
    default:
        return nullptr;
    }
}

Direction AutoSelectProxy::GetFailsafe(Direction direction) const
{
    switch (direction) {
    case Direction::Down:
        return downFailsafe;
    case Direction::Up:
        return upFailsafe;
    case Direction::Left:
        return leftFailsafe;
    case Direction::Right:
        return rightFailsafe;
    default:
        return Direction::None;
    }
}

Selectable* AutoSelectProxy::NextSelectable(Direction direction) const
{
    if (const auto* list = GetList(direction))
        for (const Ref<Selectable>& next : *list)
            if (next && next->IsEnabledInTree() && next->IsInteractable()) return next.Get();
    return direction == Direction::None ? nullptr : FindInDirection(direction);
}

void AutoSelectProxy::OnSelect(const SelectEvent& event)
{
    if (event.move == Direction::None) return;
    Selectable* next = NextSelectable(event.move);
    Direction failsafe = GetFailsafe(event.move);
    if (!next && failsafe != Direction::None && failsafe != event.move) next = NextSelectable(failsafe);
    if (next) _passing.Start(Loop::Host(), PassOn(next, event.move));
}

// Another proxy has to know the way, so it is told again.
Routine AutoSelectProxy::PassOn(Ref<Selectable> next, Direction direction)
{
    co_await Wait::Frame();
    if (!next) co_return;
    next->Select();
    const Selectable& taken = *next;
    if (typeid(taken) != typeid(AutoSelectProxy)) co_return;
    co_await Wait::Frame();
    if (next) next->OnSelect({direction});
}
