/*
 * Passes on what trades and ads change to the gem counter, the store screen and the ad screen.
 * Store updates are dropped when the store isn't shown, since entering it sets everything up
 * again.
 */
#include "screens/store/StoreScreenHost.h"
#include "screens/store/AdScreen.h"
#include "screens/store/StoreScreen.h"
#include "screens/store/dialogs/OverlayGems.h"
#include "ui/screens/UIManager.h"

void StoreScreenHost::ShowGems(int gems)
{
    OverlayGems::Get().SetGemCount(gems);
}

void StoreScreenHost::RefreshStoreScreen()
{
    // Keeps the scroll position, and fetches only if the catalogue had a parsing error.
    if (StoreScreen* store = UIManager::Store(); store->IsCurrentState()) store->Refresh(false, true);
}

void StoreScreenHost::RefreshStoreFlags()
{
    if (StoreScreen* store = UIManager::Store(); store->IsCurrentState()) store->Navigation().RefreshFlag();
}

void StoreScreenHost::SetAd(ZorvAds::AdPlacement placement, UIManager::eState nextScreen)
{
    UIManager::ad()->SetAd(placement, nextScreen);
}
