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

Toggle* ToggleGroup::Current() const
{
    for (Toggle* toggle : Members())
        if (toggle->IsOn()) return toggle;
    return nullptr;
}

void ToggleGroup::AllOff()
{
    if (Toggle* on = Current()) on->SetOn(false);
}

void ToggleGroup::AllOffSilently()
{
    if (Toggle* on = Current()) on->SetOnSilently(false);
}

void ToggleGroup::Read(const LayoutNode& settings)
{
    settings.Read("allows-none", _allowsNone);
}
