#pragma once
#include "backend/inventory/OwnedContent.h"

// What the player has, and what else the store sells them. Without an account it sells nothing.
class StoreContent : public OwnedContent {
public:
    std::shared_ptr<ZorvStoreItem> GetStoreItem(const DContent& content) const override;
    bool HasActiveSale(const ZorvStoreItem& item) const override;
};
