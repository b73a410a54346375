/*
 * Passes select and deselect to a hover that scales the graphic to zero.
 */
#include "ui/focus/InvisibleHoverSelectable.h"

void InvisibleHoverSelectable::Created()
{
    Selectable::Created();
    SetMarksSelection(false);
    _hover = std::make_unique<HoverSelectable>(*this);
    _hover->isGlowEffect = _hover->isRotateEffect = false;
    // With a pulse above zero, the breathing would still move the scale around zero.
    _hover->scaleHover = _hover->scalePulse = 0;
}

void InvisibleHoverSelectable::OnSelect(const SelectEvent& event)
{
    Selectable::OnSelect(event);
    _hover->SetFocus(true);
}

void InvisibleHoverSelectable::OnDeselect()
{
    Selectable::OnDeselect();
    _hover->SetFocus(false);
}
