#pragma once
#include "store/ads/ZorvAds.h"

// What the store tells the screens above it. Nothing happens until they register their own.
class StoreHost {
public:
    virtual ~StoreHost() = default;
    virtual void ShowGems(int gems) {}   // on the overlay's counter
    virtual void RefreshStoreScreen() {} // shown just now: the same place, with the catalogue as it is now
    virtual void RefreshStoreFlags() {}  // of its tabs
    virtual void SetAd(ZorvAds::AdPlacement placement, UIManager::eState nextScreen) {} // for the ad screen

    static StoreHost& Get();
    static void Set(StoreHost* host); // none gives back the one that does nothing
};
