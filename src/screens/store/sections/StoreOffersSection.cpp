/*
 * Leads from a pressed offer to its own screen or to the purchase dialog.
 */
#include "screens/store/sections/StoreOffersSection.h"
#include "screens/store/PremiumScreen.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchase.h"
#include "store/catalogue/ZorvStoreOffer.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void StoreOffersSection::OnItemClick(StoreBaseItem& item)
{
    using enum StoreBaseItem::StateType;
    const auto* offer = dynamic_cast<const ZorvStoreOffer*>(item.Data().get());
    // Entries that aren't offers are passed over, as are tiles in a state other than normal or on
    // sale.
    if (!offer || (item.State() != Normal && item.State() != Sale)) return;
    if (offer->ShowOfferScreen()) return UIManager::Premium()->Open(item.Data());
    UIManager::overlay()->Module<OverlayStoreConfirmPurchase>()->Open(item.Data(), false);
}
