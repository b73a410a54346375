/*
 * Asks the store's catalogue which entry sells a piece of content, and an entry's price whether a
 * sale runs.
 */
#include "store/StoreContent.h"
#include "backend/Zorv.h"
#include "store/ZorvStore.h"

std::shared_ptr<ZorvStoreItem> StoreContent::GetStoreItem(const DContent& content) const
{
    return Zorv::IsLoggedIn() ? Zorv::Store().GetItemFromContent(content) : nullptr;
}

bool StoreContent::HasActiveSale(const ZorvStoreItem& item) const
{
    return item.Price().HasActiveSale();
}
