#pragma once
#include "engine/scene/Tween.h"
#include "screens/store/sections/StoreBaseSection.h"
#include "store/ads/ZorvAds.h"
#include "ui/elements/TimeText.h"
#include <optional>

// The deals of the day, until the next ones come. The first is free; where there are ads, it costs one.
class StoreDailyDealsSection final : public StoreBaseSection {
public:
    void Initialize(ZorvStoreSection& data) override;
    void Unload() override;

    void Step() override;

protected:
    void CreateItem(const Item& entry) override;
    void PlaceItems() override;
    void OnItemClick(StoreBaseItem& item) override;

private:
    void RefreshDeals();
    void AskForDeals(double secondsToWait);
    void OnRefreshed();
    void OnAdWatched(const ZorvAds::AdWatchInfo& info);
    void Claim(const Item& deal);
    void OnClaimComplete(const Item& entry, bool isSuccess);

    bool _isRefreshingDeals = false; // until the next ones are shown, also while the store is left
    int _adWatchAttempts = 0;
    std::optional<int64_t> _currentStart; // of the deals shown
    std::optional<TimeText> _lastTimeText;
    Item _currentItem; // whose ad is watched
    Tween _refreshTween;
};
