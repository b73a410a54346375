#pragma once
#include "engine/base/Event.h"
#include "store/catalogue/ZorvStoreTime.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/TimeText.h"
#include <optional>

class ZorvStoreItem;

// Counts down to the end of something in the store, or to its beginning. Its clock comes on the last day and is red in
// the last hour.
class StoreTimer final : public PartFinder {
public:
    enum class LayoutType { Standard = 0, OfferExpiry = 1, SaleEnds = 2, BonusEnds = 3, AvailableIn = 4, IconOnly = 5 };

    Event<> OnExpired; // may destroy it

    // Without an end, or without a time at all, it isn't seen.
    void Initialize(const ZorvStoreTime* data, LayoutType layout);
    void ShowEndOf(const ZorvStoreItem& item, LayoutType layout); // of its sale, or else in this layout its own

    void Step() override;

private:
    TimeSpan Left() const;
    void ShowLayout();
    void ShowTime();
    void ShowClock(bool isLastDay, bool isLastHour);

    Fresh<std::optional<ZorvStoreTime>> _data;
    LayoutType _layout = LayoutType::Standard;
    bool _isComingSoon = false, _dispatchedTimerExpired = false;
    Fresh<std::optional<TimeText>> _lastTimeText;
};
