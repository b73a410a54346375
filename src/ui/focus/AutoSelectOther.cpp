#include "ui/focus/AutoSelectOther.h"

void AutoSelectOther::OnSelect(const SelectEvent& event)
{
    Selectable::OnSelect(event);
    Selectable* next = event.move == Direction::None ? FirstNeighbour()
                       : ProcessDirectionCallback    ? ProcessDirectionCallback(*this, event.move)
                                                     : FindInDirection(event.move);
    if (!next) return;
    target = next;
    Delay(*this, 0, [this] {
        if (target) target->Select();
    });
}

Selectable* AutoSelectOther::FirstNeighbour() const
{
    const Navigation& navigation = GetNavigation();
    if (navigation.mode != Navigation::Mode::Explicit) return nullptr;
    for (const Ref<Selectable>* neighbour : {&navigation.down, &navigation.right, &navigation.up, &navigation.left})
        if (*neighbour) return neighbour->Get();
    return nullptr;
}
