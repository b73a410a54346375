#pragma once
#include "screens/store/StoreNavigationItem.h"
#include <vector>

// The tabs of the store's sections.
class StoreNavigation final : public PartFinder {
public:
    using CategoryType = StoreNavigationItem::CategoryType;
    Event<StoreNavigationItem&> OnItemClicked;

    void CreateItems();
    void RemoveItems();
    void SelectItem(CategoryType category);
    void RefreshFlag(); // of every tab

private:
    std::vector<Ref<StoreNavigationItem>> _items;
};
