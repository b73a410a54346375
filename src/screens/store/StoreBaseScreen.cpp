/*
 * Gathers what the store's screens share: popups for store errors, the question about securing the
 * account, and the clearing of bought entries from the way back. The last one asks each store
 * screen through Offered which entry it shows.
 */
#include "screens/store/StoreBaseScreen.h"
#include "backend/Zorv.h"
#include "core/ZorvErrorCode.h"
#include "data/TranslationData.h"
#include "screens/account/OverlaySecureAccountShopPurchase.h"
#include "store/ZorvStore.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void StoreBaseScreen::HandleError(int errorCode)
{
    // Several codes share one text, so the number is passed along to tell them apart.
    const auto tell = [errorCode](const DTranslation* text) {
        UIManager::overlay()->Popup()->Open(OverlayPopup::Type::Error, text, {std::to_string(errorCode)});
    };
    switch (errorCode) {
    case STORE_SCHEDULE_NOT_FOUND:
    case STORE_REWARD_NOT_FOUND:
    case STORE_ITEM_NOT_AVAILABLE:
    case STORE_GROUP_NOT_AVAILABLE:
    case STORE_ITEM_NO_LONGER_AVAILABLE:
    case STORE_REWARD_EXPIRED:
    case STORE_ITEM_NOT_FOUND:
    case STORE_ITEM_ALREADY_CLAIMED:
    case STORE_ITEM_CANNOT_CLAIM:
        return tell(TranslationData::error().store_noProduct());
    case STORE_NOT_ENOUGH_CURRENCY_1:
    case STORE_NOT_ENOUGH_CURRENCY_2:
    case STORE_NOT_ENOUGH_CURRENCY_3:
        return tell(TranslationData::error().store_notEnoughGems());
    default:
        // Codes that do not concern the store go to the general handling.
        BaseScreen::HandleError(errorCode);
    }
}

void StoreBaseScreen::AskToSecureAccount()
{
    if (OverlaySecureAccountShopPurchase::ShouldBeDisplayed())
        UIManager::overlay()->Module<OverlaySecureAccountShopPurchase>()->OpenModule();
}

void StoreBaseScreen::ForgetWhatWasBought()
{
    // Screens outside the store, and those that name no entry, stay in the list. The others go
    // once their entry counts as purchased by category and ID, so going back does not lead to
    // them.
    std::erase_if(UIManager::listPrevious, [](const Ref<BaseScreen>& screen) {
        const auto* store = dynamic_cast<const StoreBaseScreen*>(screen.Get());
        const ZorvStoreItem* item = store ? store->Offered() : nullptr;
        return item && Zorv::Store().IsPurchased(item->Category(), item->ID());
    });
}
