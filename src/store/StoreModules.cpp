/*
 * Creates the store and the ads service on first use and hands them to the hub.
 */
#include "store/StoreModules.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "store/ZorvStore.h"
#include "store/ads/ZorvIronSourceAds.h"

ZorvStore& Zorv::Store()
{
    static ZorvStore& store = *new ZorvStore;
    return store;
}

ZorvAds* Zorv::Ads()
{
    static auto& ads = *new ZorvIronSourceAds(IronSource::Get());
    // Callers must expect null here; HandInStoreModules then registers no ads.
    return Platform::isFacebookCloud() ? nullptr : &ads;
}

void HandInStoreModules()
{
    Zorv::HandIn(Zorv::Place::Store, Zorv::Store());
    if (ZorvAds* ads = Zorv::Ads()) Zorv::HandIn(Zorv::Place::Ads, *ads);
}
