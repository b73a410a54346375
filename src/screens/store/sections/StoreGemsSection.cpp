/*
 * Sells what its tiles offer directly through the store, without a dialog of its own. After a
 * success the tile is refreshed and the gems rain from it, with the question about securing the
 * account handed on as the shower's callback.
 */
#include "screens/store/sections/StoreGemsSection.h"
#include "backend/Zorv.h"
#include "screens/store/StoreBaseScreen.h"
#include "screens/store/dialogs/OverlayCurrencyShowers.h"
#include "store/ZorvStore.h"
#include "ui/screens/OverlayScreen.h"

void StoreGemsSection::OnItemClick(StoreBaseItem& item)
{
    using enum StoreBaseItem::StateType;
    if (item.State() != Normal && item.State() != Sale) return;
    Zorv::Store().Purchase(item.Data(), [this](const Item& entry, bool isSuccess) { OnPurchase(entry, isSuccess); });
}

void StoreGemsSection::OnPurchase(const Item& entry, bool isSuccess)
{
    if (!entry || !isSuccess) return;
    StoreBaseItem* item = GetItem(entry->ID());
    // The tile may have gone while the purchase was running.
    if (!item) return;
    item->Refresh();
    OverlayCurrencyShowers::Get().StartGemShower(entry->GetGemContentAmount(), item->Place(), true,
                                                 [] { StoreBaseScreen::AskToSecureAccount(); });
}
