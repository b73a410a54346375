/*
 * Shows how long is left on a copied store time and raises an event when it has run out.
 * Initialize first decides whether the widget is seen at all, then sets the layout and the first
 * text. After that Step renews the text and watches for the end. While the thing is still to come
 * the count runs to its start, afterwards to its end.
 */
#include "screens/store/widgets/StoreTimer.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Style.h"
#include "store/catalogue/ZorvStoreItem.h"
#include "ui/elements/TranslationComponent.h"

void StoreTimer::Initialize(const ZorvStoreTime* data, LayoutType layout)
{
    _data = data ? std::optional(*data) : std::nullopt;
    _layout = layout;
    _isComingSoon = data && data->IsComingSoon();
    _dispatchedTimerExpired = false;
    _lastTimeText = std::nullopt;
    Self().SetActive(data && (_isComingSoon || data->CanExpire()));
    if (!Self().IsActive()) return;
    ShowLayout();
    ShowTime();
}

void StoreTimer::ShowEndOf(const ZorvStoreItem& item, LayoutType layout)
{
    const ZorvStoreSale* sale = item.Price().GetActiveSale();
    // A sale without a time of its own falls through to the item's time.
    if (sale && sale->Time())
        Initialize(&*sale->Time(), LayoutType::SaleEnds);
    else
        Initialize(&item.Time(), layout);
}

void StoreTimer::ShowLayout()
{
    constexpr std::string_view prefixes[] = {
        "", "store_timer_offerExpires", "store_timer_saleEnds", "store_timer_bonusEnds", "store_timer_availableIn", ""};
    const bool isIconOnly = _layout == LayoutType::IconOnly;
    if (Graphic* ground = Place().FirstGraphic()) ground->SetAlpha(isIconOnly ? 0 : 1);
    Get("text")->SetActive(!isIconOnly);
    Object* prefix = Self().Find("prefix"); // small ones have none
    if (!prefix) return;
    const std::string_view words = prefixes[int(_layout)];
    prefix->SetActive(!words.empty());
    if (!words.empty()) prefix->Get<TranslationComponent>()->SetID(words);
}

TimeSpan StoreTimer::Left() const
{
    return _isComingSoon ? (*_data)->RemainingToStart() : (*_data)->Remaining();
}

void StoreTimer::Step()
{
    // An icon-only timer stops here, so it never raises OnExpired.
    if (!*_data || _layout == LayoutType::IconOnly) return;
    ShowTime();
    if (Left().Ticks() >= 0) {
        // Time is left again, as after the switch from start to end, so the next end may be
        // announced too.
        _dispatchedTimerExpired = false;
        return;
    }
    if (_isComingSoon) _isComingSoon = !(*_data)->IsActive(); // from now on to its end
    // The flag is set before the event, so it is raised once per end. Nothing of this object may
    // be touched after it, since a listener may have destroyed it.
    if (!std::exchange(_dispatchedTimerExpired, true)) OnExpired.Raise();
}

void StoreTimer::ShowTime()
{
    const double seconds = Left().TotalSeconds();
    const TimeText text(Left());
    // Between two equal texts neither label nor clock is touched.
    if (*_lastTimeText && **_lastTimeText == text) return;
    _lastTimeText = text;
    Get<Label>("text")->SetText(text.ToString());
    ShowClock(seconds >= 0 && seconds < 86400, seconds < 3600);
}

void StoreTimer::ShowClock(bool isLastDay, bool isLastHour)
{
    Get("clock")->SetActive(isLastDay);
    Get<Graphic>("clock")->SetColor(*Style::Color(isLastHour ? "bad-bright" : "cream"));
}
