#pragma once
#include "ui/elements/UIComponent.h"
#include <vector>

class ProfileCustomizationItem;
class ZorvUserCustomization;

// The five things that a player has chosen to wear.
class ProfileCustomization final : public UIComponent {
public:
    void Initialize(); // once
    void Enter(const ZorvUserCustomization& customization, bool canEdit);
    void Exit();

private:
    std::vector<Ref<ProfileCustomizationItem>> Items() const;
};
