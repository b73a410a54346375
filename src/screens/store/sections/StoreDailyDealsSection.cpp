/*
 * Shows the daily deals with a countdown and fetches the next ones when it runs out. Step then
 * calls RefreshDeals, which takes the tiles away and asks the store after a wait; OnRefreshed has
 * the screen refreshed and asks again while the old deals are still there. The refresh is over
 * when Step sees tiles with another start time. A press leads through an ad, a direct claim or the
 * purchase dialog, and all three ways end in OnClaimComplete.
 */
#include "screens/store/sections/StoreDailyDealsSection.h"
#include "backend/Zorv.h"
#include "data/DTranslation.h"
#include "engine/canvas/Label.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayCurrencyShowers.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "store/ZorvStore.h"
#include "store/catalogue/ZorvStoreDailyDeal.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"
#include <fmt/format.h>

void StoreDailyDealsSection::Initialize(ZorvStoreSection& data)
{
    _adWatchAttempts = 0;
    _lastTimeText.reset();
    StoreBaseSection::Initialize(data);
    // A refresh that was under way when the section was left starts over here, with its full wait.
    if (_isRefreshingDeals) RefreshDeals();
}

void StoreDailyDealsSection::Unload()
{
    StoreBaseSection::Unload();
    _refreshTween.Kill();
    _currentStart.reset();
    _currentItem.reset();
}

void StoreDailyDealsSection::CreateItem(const Item& entry)
{
    // An entry without content gets no tile and so leaves no gap in the rows either.
    if (entry->Content()) StoreBaseSection::CreateItem(entry);
}

// Three in a row, in two rows.
void StoreDailyDealsSection::PlaceItems()
{
    StoreBaseSection::PlaceItems();
    // The fifth tile, i = 4, is in column 1: x = 1 * 257 + 115 = 372, y = -154. There are places
    // for six; i = 6 would get that of i = 3.
    for (std::size_t i = 0; i < _items.size(); ++i)
        _items[i]->Place().SetAnchoredPosition({float(i % 3) * 257 + 115, i < 3 ? 167 : -154});
}

void StoreDailyDealsSection::Step()
{
    if (!_data || _items.empty()) return;
    const ZorvStoreTime& time = _items.front()->Data()->Time();
    if (_isRefreshingDeals) {
        // _currentStart stays at the old deals during a refresh, so a different start means that
        // new ones are shown. After Unload there is none to compare with, and whatever is shown
        // counts as new.
        if (!_currentStart || *_currentStart != time.StartTicks()) _isRefreshingDeals = false;
        return;
    }
    _currentStart = time.StartTicks();
    const TimeSpan remaining = time.Remaining();
    // The label is written only when the visible text changes, not at every step.
    if (const TimeText text(remaining); _lastTimeText != text) {
        _lastTimeText = text;
        Get<Label>("head/time")
            ->SetText(fmt::format("{} <b><color=#FFFFFF>{}</color></b>", UICopy::Row("store_daily_newDeals")->copy(),
                                  text.ToString()));
    }
    if (remaining.Ticks() <= 0) RefreshDeals();
}

void StoreDailyDealsSection::RefreshDeals()
{
    _adWatchAttempts = 0;
    _isRefreshingDeals = true;
    // Forgetting the last text makes Step write the countdown again over the refreshing message,
    // even if it would read the same.
    _lastTimeText.reset();
    Get<Label>("head/time")->SetText(UICopy::Row("store_daily_refreshing")->copy());
    RemoveItems();
    AskForDeals(3);
}

void StoreDailyDealsSection::AskForDeals(double secondsToWait)
{
    // Only one question waits at a time; a later call replaces the earlier one and its delay.
    _refreshTween.Kill();
    _refreshTween = Delay(*this, secondsToWait, [this] { Zorv::Store().Refresh([this](bool) { OnRefreshed(); }); });
}

// With a new day may begin a new week of the whole store. Where the server's day isn't over yet, or nobody answers, the
// old deals are shown until the next try.
void StoreDailyDealsSection::OnRefreshed()
{
    StoreScreen* store = UIManager::Store();
    if (!store->IsCurrentState() || !_data) return;
    store->Refresh(false, true);
    // The same start as before means the old deals came back, so the next try follows in ten
    // seconds.
    if (!_items.empty() && _currentStart == _items.front()->Data()->Time().StartTicks()) AskForDeals(10);
}

void StoreDailyDealsSection::OnItemClick(StoreBaseItem& item)
{
    const auto* deal = dynamic_cast<const ZorvStoreDailyDeal*>(item.Data().get());
    if (!deal || item.State() != StoreBaseItem::StateType::Normal || deal->IsClaimed()) return;
    if (deal->RequiresAdToClaim() && Zorv::Ads()) {
        // The ad's callback brings only the outcome of the ad, so the deal has to be remembered
        // here.
        _currentItem = item.Data();
        UIManager::overlay()->Spinner()->Open(true, true, UICopy::Row("ui_home_rewardAdLoading"));
        return Zorv::Ads()->ShowAd(ZorvAds::AdPlacement::DailyDeal,
                                   [this](const ZorvAds::AdWatchInfo& info) { OnAdWatched(info); });
    }
    if (deal->IsFreeSlot()) return Claim(item.Data());
    UIManager::overlay()->Module<OverlayStoreConfirmPurchaseXL>()->Open(
        item.Data(), true, [this](const Item& entry, bool isSuccess) { OnClaimComplete(entry, isSuccess); });
}

// Who tried three times in vain gets the deal all the same.
void StoreDailyDealsSection::OnAdWatched(const ZorvAds::AdWatchInfo& info)
{
    constexpr int vainAttempts = 3;
    UIManager::overlay()->Spinner()->Close();
    ++_adWatchAttempts;
    // The count includes this ad: the first three without reward give nothing, and at the fourth 4
    // > 3 holds and the deal is claimed anyway.
    if (_currentItem && (info.AdRewarded || _adWatchAttempts > vainAttempts)) Claim(_currentItem);
}

void StoreDailyDealsSection::Claim(const Item& deal)
{
    Zorv::Store().Claim(deal, [this](const Item& entry, bool isSuccess) { OnClaimComplete(entry, isSuccess); });
}

void StoreDailyDealsSection::OnClaimComplete(const Item& entry, bool isSuccess)
{
    // The answer may come after the tiles were replaced, so the tile is looked up by ID and may be
    // gone.
    StoreBaseItem* item = entry ? GetItem(entry->ID()) : nullptr;
    if (!item) return;
    item->Refresh();
    if (isSuccess && entry->Content()->Type() == ContentItemType::Gem)
        OverlayCurrencyShowers::Get().StartGemShower(entry->Content()->Amount(), item->Place(), false);
}
