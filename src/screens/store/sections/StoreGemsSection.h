#pragma once
#include "screens/store/sections/StoreBaseSection.h"

// The pay for playing, as far as it wasn't taken yet.
class StoreGemsSection final : public StoreBaseSection {
protected:
    void OnItemClick(StoreBaseItem& item) override;

private:
    void OnPurchase(const Item& entry, bool isSuccess);
};
