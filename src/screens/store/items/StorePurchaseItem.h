#pragma once
#include "screens/store/items/StoreThumbnailItem.h"

// One of the things in a bundle, in the dialog that sells it.
class StorePurchaseItem final : public StoreThumbnailItem {
public:
    void SetContent(const ZorvStoreContentItem* content) override;

protected:
    void UpdateState(bool isAnimated) override {} // the layout's colours
};
