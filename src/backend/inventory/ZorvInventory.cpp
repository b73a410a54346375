/*
 * Holds what the account has and which purchases still await confirmation, and stores both lists
 * on the device. ConfirmNext sends the first waiting item to the backend through Confirm, whose
 * reply goes to Parse; that replaces the lists and saves them.
 */
#include "backend/inventory/ZorvInventory.h"
#include "backend/StoredRecords.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "engine/scene/Tween.h"
#include <algorithm>

static constexpr std::string_view InventoryKey = "ZorvInventory_Items",
                                  UnconfirmedInventoryKey = "ZorvInventory_UnconfirmedItems";

bool ZorvInventory::HasItem(std::string_view id) const
{
    // The free map pack counts as owned even while the list is empty.
    return id == "mapPack_free" || std::ranges::find(_items, id, &ZorvInventoryItem::id) != _items.end();
}

const ZorvStoreUnconfirmedContentItem* ZorvInventory::GetNextUnconfirmedItem() const
{
    // Points into the list, so it holds only until Parse, LoadPrefs or ClearPrefs changes that.
    return _unconfirmedItems.empty() ? nullptr : &_unconfirmedItems.front();
}

void ZorvInventory::ConfirmNext(DServerApi::delegateLoaded callback)
{
    // The item is copied, because the list may be replaced before the 0.1 seconds are over. With
    // nothing to confirm the callback hears SUCCESS at once, without a call.
    if (HasUnconfirmedItem())
        Delay(0.1, [this, callback, item = _unconfirmedItems.front()] { Confirm(callback, item); });
    else if (callback)
        callback(*GameData::serverApi().ShopConfirm(), SUCCESS);
}

void ZorvInventory::Confirm(DServerApi::delegateLoaded callback, const ZorvStoreUnconfirmedContentItem& item)
{
    Json::Object parameters{
        {"type", item.GetTypeString()}, {"date", item.Date().UnixSeconds()}, {"sourceRef", item.SourceRef()}};
    // Gems are told by their amount, everything else by its reference.
    if (item.Type() == ContentItemType::Gem)
        parameters.emplace_back("amount", item.Amount());
    else
        parameters.emplace_back("reference", item.Reference());
    GameData::serverApi().ShopConfirm()->Call(
        [this, callback](const DServerApi& reply, int error) {
            // After a failure the lists stay as they are, so the same item is still next.
            if (error == SUCCESS && reply.LoadedData()) {
                Parse(*reply.LoadedData());
                Zorv::User().Info().ParseGems(*reply.LoadedData());
            }
            if (callback) callback(reply, error);
        },
        std::move(parameters));
}

void ZorvInventory::Parse(const Json& reply)
{
    // A reply without trades leaves the owned items alone. The kinds are flattened into one list
    // of ids.
    if (const Json& trades = reply["trades"]; trades.IsObject()) {
        _items.clear();
        for (const auto& [kind, ids] : trades.Members())
            for (const Json& id : ids.Items())
                if (const std::string* text = id.As<std::string>()) _items.push_back({*text});
    }
    // An empty list in the reply clears the waiting items; a missing one keeps them.
    if (reply.Find("tradesToConfirm")) {
        _unconfirmedItems.clear();
        for (const Json& item : reply["tradesToConfirm"].Items())
            if (item.IsObject()) _unconfirmedItems.emplace_back().Initialize(item);
    }
    SavePrefs();
}

void ZorvInventory::LoadPrefs()
{
    _items = StoredRecords::LoadList<ZorvInventoryItem>(InventoryKey);
    _unconfirmedItems = StoredRecords::LoadList<ZorvStoreUnconfirmedContentItem>(UnconfirmedInventoryKey);
}

void ZorvInventory::SavePrefs()
{
    StoredRecords::SaveList(InventoryKey, _items);
    StoredRecords::SaveList(UnconfirmedInventoryKey, _unconfirmedItems);
}

void ZorvInventory::ClearPrefs()
{
    _items.clear();
    _unconfirmedItems.clear();
    // Stores the emptied lists, so LoadPrefs doesn't bring the old items back.
    SavePrefs();
}
