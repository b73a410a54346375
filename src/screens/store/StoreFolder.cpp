/*
 * Describes the store's folder to the screen system: a function that registers its classes, and
 * the names of its screens and dialogs. ScreenFolders::Store only hands over this record and
 * registers nothing itself; the work happens when RegisterClasses is called through the pointer in
 * it. That call also installs the StoreScreenHost, through which trades and ads reach the screens.
 * Class names are plain strings, so the compiler can't notice when one differs from the name used
 * elsewhere.
 */
#include "engine/canvas/Layout.h"
#include "screens/ScreenFolders.h"
#include "screens/store/AdScreen.h"
#include "screens/store/MapPreviewContinentLabel.h"
#include "screens/store/MapPreviewMapItem.h"
#include "screens/store/MapPreviewScreen.h"
#include "screens/store/PremiumScreen.h"
#include "screens/store/StoreHeader.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/StoreScreenHost.h"
#include "screens/store/dialogs/OverlayCurrencyShowers.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "screens/store/dialogs/OverlayMilestoneReward.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchase.h"
#include "screens/store/dialogs/OverlayStoreConfirmPurchaseXL.h"
#include "screens/store/dialogs/OverlayStoreInsufficientGems.h"
#include "screens/store/items/StoreBonusItem.h"
#include "screens/store/items/StoreCustomizationItem.h"
#include "screens/store/items/StoreDailyDealItem.h"
#include "screens/store/items/StoreGemItem.h"
#include "screens/store/items/StoreMapPackItem.h"
#include "screens/store/items/StoreOfferItem.h"
#include "screens/store/items/StorePurchaseItem.h"
#include "screens/store/looks/ContentBaseItem.h"
#include "screens/store/looks/CustomizationContent.h"
#include "screens/store/looks/CustomizationItem.h"
#include "screens/store/looks/CustomizationScreen.h"
#include "screens/store/sections/StoreCustomizationsSection.h"
#include "screens/store/sections/StoreDailyDealsSection.h"
#include "screens/store/sections/StoreGemsSection.h"
#include "screens/store/sections/StoreMapPacksSection.h"
#include "screens/store/sections/StoreOffersSection.h"
#include "screens/store/widgets/HomeSaleBanner.h"
#include "screens/store/widgets/SaleCountdownTimer.h"
#include "screens/store/widgets/StoreFlag.h"
#include "screens/store/widgets/StoreGemGlintFX.h"
#include "screens/store/widgets/StorePrice.h"
#include "screens/store/widgets/StorePurchaseButton.h"
#include "screens/store/widgets/StoreRibbon.h"
#include "screens/store/widgets/StoreTimer.h"

// StoreHeader fetches a StoreFlag and a StoreTimer by type, and StoreNavigationItem a StoreFlag.
// Both use what they get without a null test, so a layout with a header or a tab has to hold these
// parts.
static void RegisterWidgets()
{
    Layout::Register<StoreFlag>("StoreFlag");
    Layout::Register<StoreGemGlintFX>("StoreGemGlintFX");
    Layout::Register<StorePrice>("StorePrice");
    Layout::Register<StorePurchaseButton>("StorePurchaseButton");
    Layout::Register<StoreRibbon>("StoreRibbon");
    Layout::Register<StoreTimer>("StoreTimer");
    Layout::Register<StoreHeader>("StoreHeader");
    Layout::Register<HomeSaleBanner>("HomeSaleBanner");
    Layout::Register<SaleCountdownTimer>("SaleCountdownTimer");
}

// A further section needs more than a line here: StoreScreen::Init lists the sections by name,
// StoreScreen::SetupStore lists their categories in the same order, and
// StoreNavigation::CreateItems makes the tabs.
static void RegisterStrip()
{
    Layout::Register<StoreNavigation>("StoreNavigation");
    Layout::Register<StoreNavigationItem>("StoreNavigationItem");
    Layout::Register<StoreOffersSection>("StoreOffersSection");
    Layout::Register<StoreDailyDealsSection>("StoreDailyDealsSection");
    Layout::Register<StoreCustomizationsSection>("StoreCustomizationsSection");
    Layout::Register<StoreMapPacksSection>("StoreMapPacksSection");
    Layout::Register<StoreGemsSection>("StoreGemsSection");
    Layout::Register<StoreOfferItem>("StoreOfferItem");
    Layout::Register<StoreDailyDealItem>("StoreDailyDealItem");
    Layout::Register<StoreCustomizationItem>("StoreCustomizationItem");
    Layout::Register<StoreMapPackItem>("StoreMapPackItem");
    Layout::Register<StoreBonusItem>("StoreBonusItem");
    Layout::Register<StoreGemItem>("StoreGemItem");
    Layout::Register<StorePurchaseItem>("StorePurchaseItem");
}

// Has internal linkage, so code elsewhere reaches it only by the pointer that Store returns.
static void RegisterClasses()
{
    // Static, because StoreHost::Set gets its address: a plain local would be gone when this
    // function returns, and the pointer would dangle. A second call would pass the same object
    // again.
    static StoreScreenHost host;
    StoreHost::Set(&host);
    RegisterWidgets();
    RegisterStrip();
    Layout::Register<StoreScreen>("StoreScreen");
    Layout::Register<CustomizationScreen>("CustomizationScreen");
    Layout::Register<CustomizationContent>("CustomizationContent");
    Layout::Register<CustomizationItem>("CustomizationItem");
    Layout::Register<ContentBaseItem>("ContentBaseItem");
    Layout::Register<PremiumScreen>("PremiumScreen");
    Layout::Register<MapPreviewScreen>("MapPreviewScreen");
    Layout::Register<MapPreviewMapItem>("MapPreviewMapItem");
    Layout::Register<MapPreviewContinentLabel>("MapPreviewContinentLabel");
    Layout::Register<AdScreen>("AdScreen");
    Layout::Register<OverlayGems>("OverlayGems");
    Layout::Register<OverlayCurrencyShowers>("OverlayCurrencyShowers");
    Layout::Register<OverlayMilestoneReward>("OverlayMilestoneReward");
    Layout::Register<OverlayStoreConfirmPurchase>("OverlayStoreConfirmPurchase");
    Layout::Register<OverlayStoreConfirmPurchaseXL>("OverlayStoreConfirmPurchaseXL");
    Layout::Register<OverlayStoreInsufficientGems>("OverlayStoreInsufficientGems");
}

ScreenFolder ScreenFolders::Store()
{
    // Fields named like this must stand in the order in which ScreenFolder declares them, and one
    // that is left out takes its default. RegisterClasses is passed here, not called.
    return {
        .registerClasses = RegisterClasses,
        .screens = {"store/store", "store/looks", "store/offer", "store/mapPreview", "store/ad"},
        .dialogs = {"store/gems", "store/buyOffer", "store/buyThing", "store/buyGems", "store/showers", "store/reward"},
    };
}
