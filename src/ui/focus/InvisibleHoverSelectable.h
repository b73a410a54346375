#pragma once
#include "ui/focus/HoverControl.h"

// Takes the focus without showing it: a graphic of its own shrinks to nothing meanwhile.
class InvisibleHoverSelectable : public HoverControl<Selectable> {
public:
    void Created() override
    {
        HoverControl::Created();
        SetMarksSelection(false);
    }

protected:
    void SetUpHover(HoverSelectable& hover) override
    {
        hover.isGlowEffect = hover.isRotateEffect = false;
        hover.scaleHover = hover.scalePulse = 0;
    }
};
