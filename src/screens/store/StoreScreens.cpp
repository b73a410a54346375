/*
 * Forwards changes to the gem counter, the store screen and the ad screen, each by a single call.
 * The two store refreshes do nothing unless the store is the current screen.
 */
#include "screens/store/StoreScreens.h"
#include "screens/store/AdScreen.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "ui/screens/UIManager.h"

void StoreScreens::ShowGems(int gems)
{
    OverlayGems::Get().SetGemCount(gems);
}

void StoreScreens::RefreshStoreScreen()
{
    // Tiles are updated where the strip stands, without a new fetch unless parsing had failed.
    if (StoreScreen* store = UIManager::Store(); store->IsCurrentState()) store->Refresh(false, true);
}

void StoreScreens::RefreshStoreFlags()
{
    if (StoreScreen* store = UIManager::Store(); store->IsCurrentState()) store->Navigation().RefreshFlag();
}

void StoreScreens::SetAd(ZorvAds::AdPlacement placement, UIManager::eState nextScreen)
{
    UIManager::ad()->SetAd(placement, nextScreen);
}
