/*
 * Sets up the small bonus card and gives its timer the entry's time, as an icon only.
 */
#include "screens/store/items/StoreBonusItem.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreItem.h"

void StoreBonusItem::Initialize(Item data)
{
    StoreThumbnailItem::Initialize(std::move(data));
    Get<StoreTimer>("inside/timer")->Initialize(&(*_data)->Time(), StoreTimer::LayoutType::IconOnly);
}
