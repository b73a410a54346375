#include "ui/focus/HoverButton.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/SubmitGate.h"

void HoverButton::Read(const LayoutNode& settings)
{
    HoverControl::Read(settings);
    settings.Read("focus-scale", _focusScale);
}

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
    if (SubmitGate::IsOpen()) HoverControl::OnSubmit();
}
