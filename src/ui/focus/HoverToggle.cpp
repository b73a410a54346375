/*
 * Passes clicks and submits on to the toggle only while SubmitGate lets them through.
 */
#include "ui/focus/HoverToggle.h"
#include "ui/elements/SubmitGate.h"

void HoverToggle::OnClick(const PointerEvent& event)
{
    if (SubmitGate::IsOpen()) HoverControl::OnClick(event);
}

void HoverToggle::OnSubmit()
{
    if (SubmitGate::IsOpenTo(Self())) HoverControl::OnSubmit();
}
