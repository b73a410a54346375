#pragma once
#include "backend/inventory/ZorvCustomization.h"
#include "ui/elements/UIComponent.h"

class DContent;
class DPlayerColor;

// One of the things that a player has chosen to wear. On the own profile a press changes it.
class ProfileCustomizationItem final : public UIComponent {
public:
    using CategoryType = ZorvCustomization::CategoryType;
    Event<ProfileCustomizationItem&> OnClicked;

    void Initialize(const DContent& data, bool canEdit, const DPlayerColor* playerColor); // none: it isn't tinted
    void InitializePreview(const DContent& data, bool canEdit, const DPlayerColor* playerColor); // it says so
    void Unload();

    CategoryType Category() const { return _category; }
    const DContent* Data() const { return _data; }

private:
    CategoryType _category = CategoryType::None;
    const DContent* _data = nullptr;
    EventToken _clicked;
};
