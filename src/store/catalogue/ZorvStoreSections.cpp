/*
 * Gives the store's sections their own rules for free entries, removal and order. Map packs are
 * the involved case: GroupItems splits the parsed entries into two lists, and SortItems rebuilds
 * _items from these, which also allows a reorder without parsing again.
 */
#include "store/catalogue/ZorvStoreSections.h"
#include "engine/base/SeededRandom.h"
#include <algorithm>

namespace {
bool HasSaleOrBonus(const ZorvStoreItem& item)
{
    // The cast holds because the map pack section creates nothing but ZorvStoreMapPack.
    return item.Price().HasActiveSale() || static_cast<const ZorvStoreMapPack&>(item).HasActiveBonus();
}
} // namespace

bool ZorvStoreDailyDeals::HasFree() const
{
    return std::ranges::any_of(_items, [](const auto& item) {
        return item->Price().Currency() == StoreCurrency::Free &&
               !static_cast<const ZorvStoreDailyDeal&>(*item).IsClaimed();
    });
}

void ZorvStoreMapPacks::RemoveItem(const ZorvStoreItem& item)
{
    // An entry left in a group would come back with the next SortItems.
    for (Entries* group : {&_items, &_onSaleOrBonusMapPack, &_regularMapPack})
        std::erase_if(*group, [&](const auto& entry) { return entry.get() == &item; });
}

void ZorvStoreMapPacks::GroupItems()
{
    _onSaleOrBonusMapPack.clear();
    _regularMapPack.clear();
    for (const auto& item : _items)
        (!item->IsPurchased() && HasSaleOrBonus(*item) ? _onSaleOrBonusMapPack : _regularMapPack).push_back(item);
}

void ZorvStoreMapPacks::SortItems()
{
    // A sale or bonus may have ended since the grouping, so such packs move to the regular ones
    // before the order is made.
    std::erase_if(_onSaleOrBonusMapPack, [this](const auto& item) {
        if (HasSaleOrBonus(*item)) return false;
        _regularMapPack.push_back(item);
        return true;
    });
    _items = _onSaleOrBonusMapPack;
    // Descending by start; packs without one have 0 and follow those with a later start.
    std::ranges::stable_sort(_items, std::ranges::greater(),
                             [](const auto& item) { return item->Time().StartTicks(); });
    Shuffle(_regularMapPack);
    _items.insert(_items.end(), _regularMapPack.begin(), _regularMapPack.end());
    // Comes last, as it must also move announced packs out of the sale group and the shuffled
    // rest.
    PutComingSoonLast();
}

void ZorvStoreGems::SortItems()
{
    // An entry without content counts as 0.
    std::ranges::stable_sort(_items, {},
                             [](const auto& item) { return item->Content() ? item->Content()->Amount() : 0; });
}
