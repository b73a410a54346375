#pragma once
#include "core/objects/Registered.h"
#include "store/ads/ZorvAds.h"

// What the store tells the screens above it. Nothing happens until they register their own.
class StoreHost : public Registered<StoreHost> {
public:
    virtual void ShowGems(int gems) {}   // on the overlay's counter
    virtual void RefreshStoreScreen() {} // shown just now: the same place, with the catalogue as it is now
    virtual void RefreshStoreFlags() {}  // of its tabs
    virtual void SetAd(ZorvAds::AdPlacement placement, UIManager::eState nextScreen) {} // for the ad screen
};
