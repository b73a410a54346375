#pragma once
#include "screens/store/items/StoreBaseItem.h"
#include <vector>

class ZorvStoreContentItem;
class ZorvStoreSection;

// A part of the store's strip: a tile for each entry, or a sentence when there is none.
class StoreBaseSection : public PartFinder {
public:
    using Item = StoreBaseItem::Item;

    ZorvStoreSection* Data() const { return _data; } // none before it was shown
    const std::vector<Ref<StoreBaseItem>>& Items() const { return _items; }

    virtual void Initialize(ZorvStoreSection& data);
    virtual void Unload();
    virtual void CreateItems();
    // After a trade: what is still there keeps its place and doesn't blink.
    void UpdateItems();
    void RemoveItem(StoreBaseItem& item); // from the catalogue, too

    StoreBaseItem* GetItem(int id) const;                                            // or none
    std::vector<StoreBaseItem*> GetItems(const ZorvStoreContentItem& content) const; // that bring it, among others

protected:
    virtual void CreateItem(const Item& entry);
    virtual void PlaceItems(); // after they have changed
    virtual void RemoveItems();
    virtual void OnItemClick(StoreBaseItem& item) {}
    virtual Object& Container() const; // of the tiles; the one that is copied stands in it
    void SetEmpty(bool isEmpty);

    ZorvStoreSection* _data = nullptr;
    std::vector<Ref<StoreBaseItem>> _items;
};
