#pragma once
#include "engine/controls/Selectable.h"

// What the many small things on screens are that aren't modules: labels, badges, effects.
class UIComponent : public CanvasComponent {
public:
    Rectangle& rectTransform() const { return Place(); }
};

// The same for controls of the game's own that can have the focus.
class UISelectableComponent : public Selectable {
public:
    Rectangle& rectTransform() const { return Place(); }
};
