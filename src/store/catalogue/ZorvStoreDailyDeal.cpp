/*
 * Reads what a daily deal adds to a store item and decides whether claiming takes an ad: only for
 * deal 1 with gems, where ads are supported, outside Facebook's cloud.
 */
#include "store/catalogue/ZorvStoreDailyDeal.h"
#include "core/device/Platform.h"
#include "core/values/DictionaryUtil.h"

bool ZorvStoreDailyDeal::IsFreeSlot() const
{
    return ID() == 1 && GetGemContentAmount() > 0;
}

bool ZorvStoreDailyDeal::RequiresAdToClaim() const
{
    return IsFreeSlot() && Platform::SupportsAds() && !Platform::isFacebookCloud();
}

void ZorvStoreDailyDeal::Initialize(const Json& data, StoreCategoryType category)
{
    ZorvStoreItem::Initialize(data, category);
    _levelRequired = DictionaryUtil::Get<int>(data, "levelRequired");
    _isClaimed = DictionaryUtil::Get<bool>(data, "claimed");
}
