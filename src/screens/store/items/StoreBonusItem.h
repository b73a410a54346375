#pragma once
#include "screens/store/items/StoreThumbnailItem.h"

// The small card over a map pack: what comes with it for a while.
class StoreBonusItem final : public StoreThumbnailItem {
public:
    void Initialize(Item data) override;

protected:
    void UpdateState(bool isAnimated) override {} // always golden
};
