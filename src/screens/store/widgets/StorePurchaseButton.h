#pragma once
#include "ui/widgets/GenericButton.h"
#include <memory>

class ZorvStoreItem;

// Buys: its price is red, and a press sounds like a mistake, while the player has too few gems. One right after it came
// into sight does nothing: it is the second of a double click on what led here.
class StorePurchaseButton final : public GenericButton {
public:
    void SetItem(std::shared_ptr<ZorvStoreItem> data);
    std::string_view AudioId() const override;

    void Enabled() override;

protected:
    void Click() override;

private:
    std::shared_ptr<ZorvStoreItem> _data;
    double _shownAt = 0;
};
