#pragma once
#include "ui/OverlayTooltip.h"
#include "ui/UIComponent.h"
#include <string>

// An info icon that explains an element with a text of the tooltip table.
class Tooltip : public UIComponent {
public:
    std::string id; // of the text
    Ref<Rectangle> target;
    OverlayTooltip::eEdge eEdge = OverlayTooltip::eEdge::automatic;

    virtual void OnCloseToolTip() {} // its bubble has gone
};
