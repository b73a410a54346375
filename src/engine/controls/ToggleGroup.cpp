/*
 * Finds the toggles that follow a group by searching Selectable::All() on each call, so no list of
 * members has to be kept up.
 */
#include "engine/controls/ToggleGroup.h"
#include "engine/canvas/LayoutNode.h"
#include "engine/controls/Toggle.h"

std::vector<Toggle*> ToggleGroup::Members() const
{
    std::vector<Toggle*> members;
    for (Selectable* control : Selectable::All())
        if (auto* toggle = dynamic_cast<Toggle*>(control); toggle && toggle->GetGroup() == this)
            members.push_back(toggle);
    return members;
}

void ToggleGroup::Read(const LayoutNode& settings)
{
    settings.Read("allows-none", _allowsNone);
}
