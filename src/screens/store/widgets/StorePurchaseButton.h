#pragma once
#include "ui/widgets/GenericButton.h"
#include <memory>

class ZorvStoreItem;

// Buys: its price is red, and a press sounds like a mistake, while the player has too few gems.
class StorePurchaseButton final : public GenericButton {
public:
    void SetItem(std::shared_ptr<ZorvStoreItem> data);
    std::string_view AudioId() const override;

private:
    std::shared_ptr<ZorvStoreItem> _data;
};
