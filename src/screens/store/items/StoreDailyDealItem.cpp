/*
 * Shows a deal of the day, with its own rules for state and price. CheckState adds claimed deals
 * to the owned ones and knows no sale. UpdateState hides the optional parts and the price, and the
 * setters then switch on what their state needs, so a part never stays on from the state before.
 */
#include "screens/store/items/StoreDailyDealItem.h"
#include "backend/inventory/ZorvStoreContentItem.h"
#include "core/device/Platform.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "screens/store/widgets/StorePrice.h"
#include "store/catalogue/ZorvStoreDailyDeal.h"
#include "ui/elements/TranslationComponent.h"
#include "ui/looks/AssetThumbnail.h"

void StoreDailyDealItem::Read(const LayoutNode& settings)
{
    StoreThumbnailItem::Read(settings);
    // In the order of Look: background, glow, border, shadow. These are fixed and not read from
    // the layout.
    _free = {settings.ColorNamed("#3E9A58"), settings.ColorNamed("#C8FFC0"), settings.ColorNamed("#B8F5C4B0"),
             settings.ColorNamed("#06180C")};
}

const ZorvStoreDailyDeal* StoreDailyDealItem::DailyDealData() const
{
    return dynamic_cast<const ZorvStoreDailyDeal*>(_data->get());
}

bool StoreDailyDealItem::IsFirst() const
{
    // The free deal is known by its ID, not by its price or its place in a list.
    return (*_data)->ID() == 1;
}

void StoreDailyDealItem::CheckState()
{
    const ZorvStoreDailyDeal* deal = DailyDealData();
    // The cast gives null for an entry of another type, which then counts as unclaimed.
    if (IsPurchased() || (deal && deal->IsClaimed()))
        _state = StateType::Active;
    else
        _state = (*_data)->Time().IsComingSoon() ? StateType::Locked : StateType::Normal;
}

void StoreDailyDealItem::UpdateState(bool isAnimated)
{
    const ZorvStoreContentItem* content = (*_data)->Content();
    const bool isGems = content && content->Type() == ContentItemType::Gem;
    // Has to come before the base call, or it would hide again what the setters switch on.
    for (const char* part : {"owned", "lock", "free", "amount"}) Get("inside")->Find(part)->SetActive(false);
    SetPriceVisible(false);
    if (isGems) {
        SetAutoLoadThumbnail(false);
        Get("inside/amount")->SetActive(true);
        Get<Label>("inside/amount")->SetText("+" + Culture::Number(content->Amount()));
    }
    StoreThumbnailItem::UpdateState(isAnimated);
    Thumbnail()->SetGreyscale(_state == StateType::Locked);
}

void StoreDailyDealItem::SetNormalState(bool isAnimated)
{
    // Later deals take the usual look with a full price; the first gets the green one and no
    // price, and its ad mark where the platform supports ads.
    if (!IsFirst()) {
        StoreThumbnailItem::SetNormalState(isAnimated);
        return ShowPrice(1);
    }
    SetPressable(true);
    SetLook(_free, isAnimated);
    Get("inside/free")->SetActive(true);
    Get("inside/free/ad")->SetActive(Platform::SupportsAds());
}

void StoreDailyDealItem::SetActiveState(bool isAnimated)
{
    StoreThumbnailItem::SetActiveState(isAnimated);
    Get<TranslationComponent>("inside/owned/label")->SetID(IsFirst() ? "store_item_claimed" : "store_item_purchased");
    SetOwned(true);
}

void StoreDailyDealItem::SetLockedState(bool isAnimated)
{
    StoreThumbnailItem::SetLockedState(isAnimated);
    // After the base call, since the locked state of StoreBaseItem turns pressing off; a deal
    // still to come can be pressed here.
    SetPressable(true);
    Get("inside/lock")->SetActive(true);
    ShowPrice(0.5f);
}

// An alpha of 1 is for a deal that can be bought now, 0.5 for a locked one.
void StoreDailyDealItem::ShowPrice(float alpha)
{
    SetPriceVisible(true);
    if (StorePrice* price = Price()) price->SetContentAlpha(alpha);
}
