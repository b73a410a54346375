/*
 * Shows map packs on sale in a strip that unfolds and folds by its width. SetData picks the packs
 * and starts at a random one; Step then counts the time and folds the strip, and ShowNext, called
 * when it is folded, fills in the next pack and unfolds it again. Index and list are shared by all
 * of this, and CurrentSale is the guarded way to read them. A single pack stays until its sale
 * ends.
 */
#include "screens/store/widgets/HomeSaleBanner.h"
#include "assets/ZorvAddressable.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "data/DMapPack.h"
#include "data/DTranslation.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/widgets/SaleCountdownTimer.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/elements/UICopy.h"
#include "ui/focus/HoverButton.h"
#include "ui/screens/UIManager.h"

namespace {
const DMapPack* PackOf(const ZorvStoreItem& item)
{
    return item.Content() ? item.Content()->GetData<DMapPack>() : nullptr;
}
} // namespace

void HomeSaleBanner::Created()
{
    _clicked = Get<HoverButton>("strip")->Clicked.Add([this] {
        if (CurrentSale()) UIManager::Store()->Open(_saleList[_saleIndex]);
    });
}

void HomeSaleBanner::SetData(const std::vector<ZorvStore::Item>& saleList)
{
    _saleList.clear();
    for (const ZorvStore::Item& item : saleList) {
        const DMapPack* pack = dynamic_cast<const ZorvStoreMapPack*>(item.get()) ? PackOf(*item) : nullptr;
        // Fill relies on this choice: it reads the thumbnail of the pack without asking again
        // whether there is one.
        if (pack && !item->IsPurchased() && !pack->saleThumbnail.empty()) _saleList.push_back(item);
    }
    _cycleTime = 0;
    _saleIndex = _saleList.empty() ? 0 : std::size_t(Random::Range(0, int(_saleList.size())));
    Fill();
    // Starts folded, so that AnimateIn has something to unfold after its delay.
    Place().SetWidth(0);
    if (CurrentSale()) AnimateIn(1.5);
}

const ZorvStoreItem* HomeSaleBanner::CurrentSale() const
{
    // An index past the end gives none, which covers the empty list, too.
    return _saleIndex < _saleList.size() ? _saleList[_saleIndex].get() : nullptr;
}

void HomeSaleBanner::Fill()
{
    const ZorvStoreItem* item = CurrentSale();
    const ZorvStoreSale* sale = item ? item->Price().GetActiveSale() : nullptr;
    // Without an item or a running sale the whole strip is switched off, and the lines below can
    // count on both.
    Self().SetActive(sale);
    if (!sale) return;
    const bool canExpire = sale->Time() && sale->Time()->CanExpire();
    Get<SaleCountdownTimer>("about/time/text")->SetData(sale->Time() ? &*sale->Time() : nullptr);
    Get("about/time")->SetActive(canExpire); // else the others move to the middle
    const std::string cost = item->Price().GetFormattedCost();
    Get<Label>("about/price/cost")->SetText(cost.empty() ? std::string(UICopy::Row("ui_shop_btnBuy")->copy()) : cost);
    Get("about/price/gem")->SetActive(sale->Currency() == StoreCurrency::Gem);
    Get<TranslationComponent>("saving/text")
        ->SetParam(0, std::to_string(sale->GetPercentOff(item->Price().GetBaseCost())));
    Get<Label>("about/name")->SetText(item->Title());
    ShowThumbnail(std::string(PackOf(*item)->saleThumbnail));
}

void HomeSaleBanner::ShowThumbnail(const std::string& address)
{
    // The same picture stays as it is instead of fading in again.
    if (address == _thumbnail) return;
    Unload();
    _thumbnail = address;
    if (address.empty()) return;
    _thumbnailHandle = ZorvAddressable::Load<Sprite>(address);
    _thumbnailHandle.AddLoadListener([this](Sprite* picture) {
        if (!picture) return;
        auto& image = *Get<Image>("map");
        image.SetSprite(picture);
        Tween::Alpha(image, 1, 0.5);
    });
}

void HomeSaleBanner::Unload()
{
    auto& image = *Get<Image>("map");
    // A running fade would go on raising the alpha that is set to 0 below. The handle is released
    // last, when the image no longer shows the sprite.
    Tween::KillAll(image);
    image.SetSprite(static_cast<Sprite*>(nullptr));
    image.SetAlpha(0);
    // Without this, the same address would count as shown and not be loaded again.
    _thumbnail.clear();
    _thumbnailHandle.Release();
}

void HomeSaleBanner::AnimateIn(double delay)
{
    // Folding and unfolding share one tween, so the two never pull at the width together.
    _animateInOutTween.Kill();
    _animateInOutTween = Tween::Width(Place(), _inSize, 0.4).SetDelay(delay).SetEase(Ease::ElasticOut, 0.2f, 0.7f);
}

void HomeSaleBanner::AnimateOut(double delay, std::function<void()> then)
{
    _animateInOutTween.Kill();
    _animateInOutTween =
        Tween::Width(Place(), 0, 0.4).SetDelay(delay).SetEase(Ease::ElasticIn, 0.2f, 0.7f).OnDone(std::move(then));
}

void HomeSaleBanner::ForgetEnded()
{
    std::erase_if(_saleList, [](const ZorvStore::Item& item) { return !item->Price().HasActiveSale(); });
}

void HomeSaleBanner::Step()
{
    const ZorvStoreItem* item = CurrentSale();
    if (!item) return;
    if (!item->Price().HasActiveSale()) {
        _cycleTime = 0;
        // Step comes here again while the strip folds; without the check each step would start the
        // folding anew. The index isn't raised, because ShowNext erases the ended pack and the one
        // after it moves into its place.
        if (!_animateInOutTween.IsActive()) AnimateOut(0, [this] { ShowNext(); });
        return;
    }
    if (_saleList.size() < 2) return;
    _cycleTime += float(Clock::Delta());
    if (_cycleTime <= _cycleDuration) return;
    _cycleTime = 0;
    ForgetEnded();
    if (_saleList.size() < 2) return;
    // The index changes only once the strip is folded, so a press before that still opens the pack
    // that is seen.
    AnimateOut(0.4, [this] {
        ++_saleIndex;
        ShowNext();
    });
}

void HomeSaleBanner::ShowNext()
{
    ForgetEnded();
    // Back to the first after the last: with three packs, index 2 becomes 3 and then 0.
    if (_saleIndex >= _saleList.size()) _saleIndex = 0;
    Fill();
    if (CurrentSale()) AnimateIn(0);
}
