/*
 * Adds to a store item one optional present, which is an item with a time of its own.
 */
#pragma once
#include "store/catalogue/ZorvStoreItem.h"
#include <memory>

// Maps, for a while with a present.
class ZorvStoreMapPack final : public ZorvStoreItem {
public:
    // Shared, so whoever copied the pointer keeps the present after RemoveBonus.
    const std::shared_ptr<ZorvStoreItem>& Bonus() const { return _bonus; } // or none
    bool HasBonus() const { return _bonus != nullptr; }
    bool HasActiveBonus() const { return _bonus && _bonus->Time().IsActive(); }
    void RemoveBonus() { _bonus.reset(); }

    using ZorvStoreItem::Initialize;
    void Initialize(const Json& data, StoreCategoryType category) override;

private:
    std::shared_ptr<ZorvStoreItem> _bonus;
};
