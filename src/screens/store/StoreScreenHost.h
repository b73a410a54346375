#pragma once
#include "store/StoreHost.h"

// What the store's trades and ads change on the screens.
class StoreScreenHost final : public StoreHost {
public:
    void ShowGems(int gems) override;
    void RefreshStoreScreen() override;
    void RefreshStoreFlags() override;
    void SetAd(ZorvAds::AdPlacement placement, UIManager::eState nextScreen) override;
};
