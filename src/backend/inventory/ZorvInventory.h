#pragma once
#include "backend/ZorvModule.h"
#include "backend/inventory/ZorvStoreUnconfirmedContentItem.h"
#include "data/DServerApi.h"
#include <vector>

// What the player owns, and what was given to them and still waits to be shown.
class ZorvInventory final : public ZorvModule {
public:
    bool HasItem(std::string_view id) const; // the free map pack belongs to everybody
    std::size_t UnconfirmedItemCount() const { return _unconfirmedItems.size(); }
    bool HasUnconfirmedItem() const { return !_unconfirmedItems.empty(); }
    const ZorvStoreUnconfirmedContentItem* GetNextUnconfirmedItem() const; // or none

    // Acknowledges what was given. What else waits then comes with the answer.
    void ConfirmNext(DServerApi::delegateLoaded callback); // a moment later
    void Confirm(DServerApi::delegateLoaded callback, const ZorvStoreUnconfirmedContentItem& item);

    void Parse(const Json& reply);

    void Initialize() override { LoadPrefs(); } // also without an account
    void LoadPrefs() override;
    void SavePrefs() override;
    void ClearPrefs() override;

private:
    struct ZorvInventoryItem {
        std::string id;
        void Fields(auto& field) { field("_id", id); }
    };
    std::vector<ZorvInventoryItem> _items;
    std::vector<ZorvStoreUnconfirmedContentItem> _unconfirmedItems;
};
