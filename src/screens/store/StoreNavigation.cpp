/*
 * Makes one tab per section by cloning a template, and keeps at most one of them selected. A click
 * selects the tab first and is then passed on through OnItemClicked, so listeners find the tabs
 * already up to date.
 */
#include "screens/store/StoreNavigation.h"

void StoreNavigation::CreateItems()
{
    if (!_items.empty()) return RefreshFlag(); // keys may be on one
    using enum CategoryType;
    for (CategoryType category : {Offer, DailyDeal, Customization, MapPack, Gem}) {
        auto& tab = *Get("item")->Clone(&Self()).Get<StoreNavigationItem>();
        // StoreScreen::FocusOn finds a tab by this name, so both must use the same text.
        tab.Self().SetName(EnumUtil::ToString(category));
        tab.Self().SetActive(true);
        tab.OnClicked.Add(*this, [this](StoreNavigationItem& pressed) {
            SelectItem(pressed.Data());
            OnItemClicked.Raise(pressed);
        });
        tab.Initialize(category);
        _items.emplace_back(tab);
    }
}

void StoreNavigation::RemoveItems()
{
    // The list is emptied before the first tab is destroyed, so the next CreateItems builds anew.
    for (const Ref<StoreNavigationItem>& tab : std::exchange(_items, {}))
        if (tab) tab->Self().Destroy();
}

void StoreNavigation::SelectItem(CategoryType category)
{
    for (const Ref<StoreNavigationItem>& tab : _items) {
        const bool isChosen = tab->Data() == category;
        if (isChosen != tab->IsSelected()) isChosen ? tab->Select() : tab->Deselect();
    }
}

void StoreNavigation::RefreshFlag()
{
    for (const Ref<StoreNavigationItem>& tab : _items) tab->RefreshFlag();
}
