#include "ui/focus/HoverButton.h"
#include "ui/elements/SubmitGate.h"

void HoverButton::OnSelect(const SelectEvent& event)
{
    HoverControl::OnSelect(event);
    onHovered.Raise(true);
}

void HoverButton::OnDeselect()
{
    HoverControl::OnDeselect();
    onHovered.Raise(false);
}

void HoverButton::OnClick(const PointerEvent& event)
{
    if (SubmitGate::IsOpen()) HoverControl::OnClick(event);
}

void HoverButton::OnSubmit()
{
    if (SubmitGate::IsOpenTo(Self())) HoverControl::OnSubmit();
}
