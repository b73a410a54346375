/*
 * Fills the head of a store entry from its data: title, time left and flag. Initialize must come
 * first, with an entry that isn't null, since both refreshes read the stored one. The title is
 * optional in a layout, the timer and the flag are not.
 */
#include "screens/store/StoreHeader.h"
#include "engine/canvas/Label.h"
#include "screens/store/widgets/StoreFlag.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreItem.h"

void StoreHeader::Initialize(std::shared_ptr<ZorvStoreItem> data)
{
    _data = std::move(data);
    if (Has<Label>("title")) Get<Label>("title")->SetText(_data->Title());
    RefreshTimer();
    RefreshFlag();
}

StoreTimer* StoreHeader::Timer() const
{
    return Get<StoreTimer>("marks/timer");
}

void StoreHeader::RefreshTimer()
{
    Timer()->ShowEndOf(*_data, StoreTimer::LayoutType::OfferExpiry);
}

void StoreHeader::RefreshFlag()
{
    using enum StoreFlag::CategoryType;
    const ZorvStorePrice& price = _data->Price();
    // Later lines overwrite earlier ones, so a sale beats free, and free beats new: an unseen free
    // entry on sale goes from New to Free to Sale.
    auto flag = _data->HasSeen() ? None : New;
    if (price.Currency() == StoreCurrency::Free) flag = Free;
    if (price.HasActiveSale()) flag = Sale;
    Get<StoreFlag>("marks/flag")->Initialize(flag);
}
