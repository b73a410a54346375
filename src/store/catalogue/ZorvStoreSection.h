#pragma once
#include "store/catalogue/ZorvStoreItem.h"
#include <memory>
#include <vector>

// A section of the store with its entries, in the order in which they are shown.
class ZorvStoreSection {
public:
    using Entries = std::vector<std::shared_ptr<ZorvStoreItem>>;

    virtual ~ZorvStoreSection() = default;
    StoreCategoryType Category() const { return _category; }
    const Entries& Items() const { return _items; }

    virtual void Initialize(StoreCategoryType category);
    void Parse(const Json& data); // new entries for all; unchanged when it is no list
    virtual bool HasSale() const;
    virtual bool HasFree() const;
    virtual bool HasNew() const; // that the player hasn't seen
    virtual void RemoveItem(const ZorvStoreItem& item);

protected:
    virtual std::shared_ptr<ZorvStoreItem> Create() const = 0; // an entry of the section's kind
    virtual bool ShouldDisplay(const ZorvStoreItem& item) const { return item.Time().IsActive(); }
    virtual void GroupItems() {} // new ones, before they are sorted
    virtual void SortItems() {}
    static bool IsActiveOrAnnounced(const ZorvStoreItem& item); // within the next 7 days
    void PutComingSoonLast();

    StoreCategoryType _category = StoreCategoryType::None;
    Entries _items;
};
