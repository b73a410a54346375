#pragma once
#include "screens/store/items/StoreThumbnailItem.h"

// One thing to wear or to send, with its name and kind.
class StoreCustomizationItem final : public StoreThumbnailItem {
public:
    void Initialize(Item data) override;
    void Refresh() override;
    void Unload() override;

protected:
    void UpdateState(bool isAnimated) override;

private:
    EventToken _expired;
};
