#pragma once
#include "screens/store/sections/StoreBaseSection.h"

// Bundles. Some have a screen of their own.
class StoreOffersSection final : public StoreBaseSection {
protected:
    void OnItemClick(StoreBaseItem& item) override;
};
