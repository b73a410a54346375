#pragma once
#include "store/catalogue/ZorvStoreTime.h"
#include "ui/elements/TimeText.h"
#include "ui/elements/UIComponent.h"
#include <optional>

// The time to the end of a sale, as a plain text. Without an end nothing is seen.
class SaleCountdownTimer final : public UIComponent {
public:
    void SetData(const ZorvStoreTime* time);

    void Step() override;

private:
    Fresh<std::optional<ZorvStoreTime>> _time;
    Fresh<std::optional<TimeText>> _lastTimeText;
};
