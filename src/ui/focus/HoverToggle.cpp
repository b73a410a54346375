#include "ui/focus/HoverToggle.h"
#include "ui/elements/SubmitGate.h"

HoverSelectable& HoverToggle::hover()
{
    if (!_hover) _hover = std::make_unique<HoverSelectable>(*this);
    return *_hover;
}

void HoverToggle::Created()
{
    Toggle::Created();
    hover();
}

void HoverToggle::OnSelect(const SelectEvent& event)
{
    Toggle::OnSelect(event);
    hover().SetFocus(true);
}

void HoverToggle::OnDeselect()
{
    Toggle::OnDeselect();
    hover().SetFocus(false);
}

void HoverToggle::OnClick(const PointerEvent& event)
{
    if (SubmitGate::IsOpen()) Toggle::OnClick(event);
}

void HoverToggle::OnSubmit()
{
    if (SubmitGate::IsOpen()) Toggle::OnSubmit();
}
