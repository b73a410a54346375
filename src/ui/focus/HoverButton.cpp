#include "ui/focus/HoverButton.h"
#include "engine/canvas/LayoutNode.h"
#include "ui/elements/SubmitGate.h"

HoverSelectable& HoverButton::hover()
{
    if (!_hover) {
        _hover = std::make_unique<HoverSelectable>(*this);
        _hover->scaleHover = _focusScale;
    }
    return *_hover;
}

void HoverButton::Read(const LayoutNode& settings)
{
    Button::Read(settings);
    settings.Read("focus-scale", _focusScale);
}

void HoverButton::Created()
{
    Button::Created();
    hover();
}

void HoverButton::OnSelect(const SelectEvent& event)
{
    Button::OnSelect(event);
    hover().SetFocus(true);
    onHovered.Raise(true);
}

void HoverButton::OnDeselect()
{
    Button::OnDeselect();
    hover().SetFocus(false);
    onHovered.Raise(false);
}

void HoverButton::OnClick(const PointerEvent& event)
{
    if (SubmitGate::IsOpen()) Button::OnClick(event);
}

void HoverButton::OnSubmit()
{
    if (SubmitGate::IsOpen()) Button::OnSubmit();
}
