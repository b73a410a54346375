#pragma once
#include "store/catalogue/ZorvStoreItem.h"

// Something for one day, which a player claims once. Its number is its place among the deals of the day.
class ZorvStoreDailyDeal final : public ZorvStoreItem {
public:
    int LevelRequired() const { return _levelRequired; }
    bool IsClaimed() const { return _isClaimed; }
    void MarkClaimed() { _isClaimed = true; }
    bool IsFreeSlot() const;        // the first one, with gems
    bool RequiresAdToClaim() const; // where there are ads

    bool HasSeen() const override { return true; }
    using ZorvStoreItem::Initialize;
    void Initialize(const Json& data, StoreCategoryType category) override;

private:
    int _levelRequired = 0;
    bool _isClaimed = false;
};
