#pragma once
#include "engine/scene/Routine.h"
#include "ui/elements/UIComponent.h"
#include <vector>

// Stands between groups of controls and passes the focus through, in the direction in which it came: to the first of a
// list that can be used, else to the nearest control there, else the same in another direction.
class AutoSelectProxy : public Selectable {
public:
    std::vector<Ref<Selectable>> down, up, left, right;
    Direction downFailsafe = Direction::Left, upFailsafe = Direction::Right;
    Direction leftFailsafe = Direction::Down, rightFailsafe = Direction::Up;

    Selectable* NextSelectable(Direction direction) const;
    const std::vector<Ref<Selectable>>* GetList(Direction direction) const;
    Direction GetFailsafe(Direction direction) const;

    void Created() override;
    void OnSelect(const SelectEvent& event) override;

private:
    static Routine PassOn(Ref<Selectable> next, Direction direction);
    RoutineHandle _passing;
};
