#pragma once
#include "ui/elements/UIComponent.h"

// The game's logo on an image, as it is known in the player's language.
class Logo final : public UIComponent {
public:
    void Enabled() override;
};
