/*
 * Writes the time left of a sale into the label beside it, and only when the text changes.
 */
#include "screens/store/widgets/SaleCountdownTimer.h"
#include "engine/canvas/Label.h"

void SaleCountdownTimer::SetData(const ZorvStoreTime* time)
{
    _time = time ? std::optional(*time) : std::nullopt;
    _lastTimeText = std::nullopt;
    // Step turns this component off when there is nothing to count, so new data has to turn it on
    // again before Step is called.
    SetEnabled(true);
    Self().Get<Label>()->SetEnabled(time && time->IsActive() && time->CanExpire());
    Step();
}

void SaleCountdownTimer::Step()
{
    if (!*_time || !(*_time)->IsActive() || !(*_time)->CanExpire()) return SetEnabled(false);
    const TimeText text((*_time)->Remaining());
    if (*_lastTimeText && **_lastTimeText == text) return;
    _lastTimeText = text;
    Self().Get<Label>()->SetText(text.ToString());
}
