#pragma once
#include "engine/base/Event.h"
#include "store/catalogue/ZorvStoreItem.h"
#include "ui/elements/PartFinder.h"

// The tab of a section, with a flag when there is something on sale, free or new.
class StoreNavigationItem final : public PartFinder {
public:
    using CategoryType = StoreCategoryType;
    Event<StoreNavigationItem&> OnClicked; // not of the selected one

    void Initialize(CategoryType category);
    void Select();
    void Deselect();
    void RefreshFlag();
    CategoryType Data() const { return _data; }
    bool IsSelected() const { return _isSelected; }

private:
    CategoryType _data = CategoryType::None;
    bool _isSelected = false;
    EventToken _clicked;
};
