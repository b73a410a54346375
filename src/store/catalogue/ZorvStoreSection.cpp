/*
 * Builds a section's entries from a list and answers questions about them. Parse creates, fills
 * and filters each entry, then lets the subclass group and sort what is left; Create,
 * ShouldDisplay and the two ordering hooks are where the sections differ. Initialize has to come
 * before Parse, because each entry is given the category.
 */
#include "store/catalogue/ZorvStoreSection.h"
#include <algorithm>

void ZorvStoreSection::Initialize(StoreCategoryType category)
{
    _category = category;
    _items.clear();
}

void ZorvStoreSection::Parse(const Json& data)
{
    if (!data.IsList()) return;
    _items.clear();
    for (const Json& entry : data.Items()) {
        if (!entry.IsObject()) continue;
        std::shared_ptr<ZorvStoreItem> item = Create();
        item->Initialize(entry, _category);
        if (ShouldDisplay(*item)) _items.push_back(std::move(item));
    }
    // Grouping has to come first: a section may rebuild _items from its groups when it sorts.
    GroupItems();
    SortItems();
}

bool ZorvStoreSection::HasSale() const
{
    return std::ranges::any_of(_items, [](const auto& item) { return item->Price().HasActiveSale(); });
}

bool ZorvStoreSection::HasFree() const
{
    return std::ranges::any_of(_items,
                               [](const auto& item) { return item->Price().Currency() == StoreCurrency::Free; });
}

bool ZorvStoreSection::HasNew() const
{
    return std::ranges::any_of(_items,
                               [](const auto& item) { return !item->HasSeen() && !item->Time().IsComingSoon(); });
}

void ZorvStoreSection::RemoveItem(const ZorvStoreItem& item)
{
    // Compared by address, so an equal copy is not removed. Dropping the last shared pointer
    // destroys the entry, and the caller's reference with it.
    std::erase_if(_items, [&](const auto& entry) { return entry.get() == &item; });
}

bool ZorvStoreSection::IsActiveOrAnnounced(const ZorvStoreItem& item)
{
    constexpr double week = 7 * 86400;
    const ZorvStoreTime& time = item.Time();
    // Six days ahead is 518400 seconds, below the 604800 of a week, and is shown if announced;
    // exactly seven days is not.
    return time.IsActive() ||
           (time.IsComingSoon() && time.AnnounceComingSoon() && time.RemainingToStart().TotalSeconds() < week);
}

void ZorvStoreSection::PutComingSoonLast()
{
    // Stable, so the order made before survives within both parts.
    std::ranges::stable_partition(_items, [](const auto& item) { return !item->Time().IsComingSoon(); });
}
