#pragma once
#include "screens/store/sections/StoreBaseSection.h"

// Map packs, each with a look into its maps.
class StoreMapPacksSection final : public StoreBaseSection {
public:
    void Initialize(ZorvStoreSection& data) override;

protected:
    void OnItemClick(StoreBaseItem& item) override;
};
