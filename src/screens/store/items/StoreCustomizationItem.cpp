/*
 * Shows a single item with name, flag, timer and state. Refresh picks the time and the flag from
 * the entry, UpdateState switches the parts that depend on the state, and the timer's expiry goes
 * to OnTimerExpired, which refreshes the tile or removes it.
 */
#include "screens/store/items/StoreCustomizationItem.h"
#include "engine/canvas/Label.h"
#include "screens/store/widgets/StoreFlag.h"
#include "screens/store/widgets/StoreTimer.h"
#include "store/catalogue/ZorvStoreItem.h"
#include "ui/looks/AssetThumbnail.h"

void StoreCustomizationItem::Initialize(Item data)
{
    StoreThumbnailItem::Initialize(std::move(data));
    Get<Label>("inside/names/name")->SetText((*_data)->Title());
    _expired = Get<StoreTimer>("inside/timer")->OnExpired.Add([this] { OnTimerExpired(); });
}

// What is owned has neither flag nor time.
void StoreCustomizationItem::Refresh()
{
    StoreThumbnailItem::Refresh();
    const ZorvStoreItem& item = **_data;
    const bool isOwned = _state == StateType::Active;
    const ZorvStoreSale* sale = item.Price().GetActiveSale();
    // A running sale with a time of its own goes first: if the entry stays for seven days and the
    // sale for two hours, the timer gets the two hours. Otherwise the entry's time is used.
    const ZorvStoreTime* time = sale && sale->Time() ? &*sale->Time() : &item.Time();
    Get<StoreTimer>("inside/timer")->Initialize(isOwned ? nullptr : time, StoreTimer::LayoutType::Standard);
    Get<StoreFlag>("inside/flag")->Initialize(isOwned ? StoreFlag::CategoryType::None : StoreFlag::NewsOf(item));
}

void StoreCustomizationItem::UpdateState(bool isAnimated)
{
    StoreThumbnailItem::UpdateState(isAnimated);
    const bool isLocked = _state == StateType::Locked;
    SetPriceVisible(_state == StateType::Normal || _state == StateType::Sale);
    SetOwned(_state == StateType::Active);
    Get("inside/soon")->SetActive(isLocked);
    Thumbnail()->SetGreyscale(isLocked);
    ShowCategory(!isLocked);
}

void StoreCustomizationItem::Unload()
{
    StoreThumbnailItem::Unload();
    // Drops the subscription to the timer, whose handler refers to this tile.
    _expired.Clear();
}
