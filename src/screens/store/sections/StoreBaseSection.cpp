/*
 * Keeps the tiles of a store section in step with the entries of its data. Initialize remembers
 * the data and builds all tiles anew, while UpdateItems keeps those that still show the same thing
 * and replaces the rest. Both end in PlaceItems, which derived sections override for their own
 * layout, as they do with CreateItem and OnItemClick. The data isn't owned and has to outlive its
 * use here.
 */
#include "screens/store/sections/StoreBaseSection.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "store/catalogue/ZorvStoreMapPack.h"
#include "store/catalogue/ZorvStoreOffer.h"
#include "store/catalogue/ZorvStoreSection.h"
#include <algorithm>

Object& StoreBaseSection::Container() const
{
    return *Get("items");
}

void StoreBaseSection::Initialize(ZorvStoreSection& data)
{
    _data = &data;
    CreateItems();
}

void StoreBaseSection::Unload()
{
    RemoveItems();
}

void StoreBaseSection::CreateItems()
{
    RemoveItems();
    for (const Item& entry : _data->Items()) CreateItem(entry);
    PlaceItems();
}

void StoreBaseSection::UpdateItems()
{
    // The same ID isn't enough: entry 3 that had content and now has none, or has another
    // reference, gets a new tile.
    const auto isShown = [](const Item& entry, const StoreBaseItem& item) {
        const ZorvStoreContentItem *now = entry->Content(), *before = item.Data()->Content();
        return entry->ID() == item.Data()->ID() && !now == !before && (!now || now->Reference() == before->Reference());
    };
    const auto& entries = _data->Items();
    // Goes over a copy, because the loop erases from _items; the copy also keeps the reference
    // called item valid after that.
    for (const Ref<StoreBaseItem>& item : std::vector(_items)) {
        const auto entry = std::ranges::find_if(entries, [&](const Item& one) { return isShown(one, *item); });
        if (entry != entries.end()) {
            item->Replace(*entry);
            continue;
        }
        std::erase(_items, item);
        item->Self().Destroy();
    }
    // New tiles go to the end of _items: with entries 1, 2, 3 and a changed 2, the tiles are then
    // 1, 3, 2.
    for (const Item& entry : entries)
        if (!GetItem(entry->ID())) CreateItem(entry);
    PlaceItems();
}

void StoreBaseSection::PlaceItems()
{
    SetEmpty(_items.empty());
}

void StoreBaseSection::CreateItem(const Item& entry)
{
    Object& container = Container();
    auto& item = *container.Find("item")->Clone(&container).Get<StoreBaseItem>();
    // The copy loses the name "item", so the next Find("item") doesn't take it for the pattern.
    item.Self().SetName(std::to_string(entry->ID()));
    item.Self().SetActive(true);
    item.OnClicked.Add(*this, [this](StoreBaseItem& pressed) { OnItemClick(pressed); });
    item.Initialize(entry);
    _items.emplace_back(item);
}

void StoreBaseSection::RemoveItems()
{
    // The list is emptied before the first tile is destroyed, so nobody finds a dying tile in it.
    for (const Ref<StoreBaseItem>& item : std::exchange(_items, {}))
        if (item) item->Self().Destroy();
}

void StoreBaseSection::RemoveItem(StoreBaseItem& item)
{
    // The tile is destroyed last, as its data is still needed to take the entry out of the
    // catalogue.
    std::erase(_items, &item);
    if (_data) _data->RemoveItem(*item.Data());
    item.Self().Destroy();
    PlaceItems();
}

StoreBaseItem* StoreBaseSection::GetItem(int id) const
{
    for (const Ref<StoreBaseItem>& item : _items)
        if (item && item->Data()->ID() == id) return item.Get();
    return nullptr;
}

std::vector<StoreBaseItem*> StoreBaseSection::GetItems(const ZorvStoreContentItem& content) const
{
    // Things are the same by type and reference, not by address, since an offer or a bonus may
    // hold an object of its own.
    auto isIt = [&content](const ZorvStoreContentItem* other) {
        return other && other->Type() == content.Type() && other->Reference() == content.Reference();
    };
    std::vector<StoreBaseItem*> found;
    for (const Ref<StoreBaseItem>& item : _items) {
        const auto* offer = dynamic_cast<const ZorvStoreOffer*>(item->Data().get());
        const auto* pack = dynamic_cast<const ZorvStoreMapPack*>(item->Data().get());
        if (isIt(item->Data()->Content()) || (offer && offer->Contains(content)) ||
            (pack && pack->HasActiveBonus() && isIt(pack->Bonus()->Content())))
            found.push_back(item.Get());
    }
    return found;
}

void StoreBaseSection::SetEmpty(bool isEmpty)
{
    Get("empty")->SetActive(isEmpty);
    Container().SetActive(!isEmpty);
}
