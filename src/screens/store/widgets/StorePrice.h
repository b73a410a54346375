#pragma once
#include "ui/elements/PartFinder.h"

class Label;
class ZorvStorePrice;

// What something costs now and, struck through, without the sale. What is free has no tag.
class StorePrice final : public PartFinder {
public:
    void Initialize(const ZorvStorePrice& price);
    void SetOnSale(bool isOnSale); // the plate's colour
    void SetContentAlpha(float alpha);
    ::Label* Label() const;

    void Read(const LayoutNode& settings) override;

private:
    bool _hideBaseCost = false;
};
