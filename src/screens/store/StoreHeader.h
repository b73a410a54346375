#pragma once
#include "engine/base/Event.h"
#include "ui/elements/PartFinder.h"
#include <memory>

class StoreTimer;
class ZorvStoreItem;

// The name of an entry of the store, how long it can be had, and whether it is new, free or on sale.
class StoreHeader final : public PartFinder {
public:
    void Initialize(std::shared_ptr<ZorvStoreItem> data);
    StoreTimer* Timer() const;

private:
    void RefreshTimer();
    void RefreshFlag();

    std::shared_ptr<ZorvStoreItem> _data;
};
