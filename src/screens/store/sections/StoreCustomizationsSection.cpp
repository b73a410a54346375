/*
 * Shows single things for sale, where a press opens the purchase dialog, and a button that opens
 * the customization screen at the dice.
 */
#include "screens/store/sections/StoreCustomizationsSection.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "screens/store/looks/CustomizationScreen.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void StoreCustomizationsSection::Created()
{
    _browse = Get<HoverButton>("all/browse")->Clicked.Add([] {
        UIManager::Customization()->Open(ZorvCustomization::CategoryType::Dice);
    });
}

Object& StoreCustomizationsSection::Container() const
{
    return *Get("all/items");
}

// The way to all things is always there.
void StoreCustomizationsSection::PlaceItems()
{
    // This hides the "empty" part but also shows the container, so the container can be hidden for
    // want of tiles only afterwards.
    SetEmpty(false);
    Container().SetActive(!_items.empty());
}

void StoreCustomizationsSection::OnItemClick(StoreBaseItem& item)
{
    using enum StoreBaseItem::StateType;
    if (item.State() == Normal || item.State() == Sale)
        UIManager::overlay()->Module<OverlayStoreConfirmPurchaseXL>()->Open(item.Data(), false);
}
