/*
 * Passes an achievement on to the service the caller names, if that network is active. Google Play
 * and Game Center take done along with the unlock, while on Steam it goes with the storing of the
 * stats.
 */
#include "platform/links/PlatformContent.h"
#include "platform/links/ZorvGameCenter.h"
#include "platform/links/ZorvGooglePlay.h"
#include "platform/links/ZorvSocial.h"
#include "platform/services/SteamSocial.h"

void PlatformContent::UnlockAchievement(Service service, std::string_view id, std::function<void(bool)> done)
{
    const ZorvSocial& social = Zorv::Social();
    const auto isActive = [&social](Zorv::SocialNetworkID type) { return social.GetSocialNetwork(type)->IsActive(); };
    if (service == Service::GooglePlay && isActive(Zorv::SocialNetworkID::Google))
        social.GooglePlay().Client().UnlockAchievement(id, std::move(done));
    else if (service == Service::GameCenter && isActive(Zorv::SocialNetworkID::GameCenter))
        social.GameCenter().Client().UnlockAchievement(id, std::move(done));
    else if (service == Service::Steam && isActive(Zorv::SocialNetworkID::Steam) &&
             SteamSocial::Get().IsAuthenticated()) {
        SteamSocial::Get().UnlockAchievement(id);
        // The unlock call takes no callback, so the answer comes from this store, which follows
        // it.
        SteamSocial::Get().StoreUserStats(std::move(done));
    }
}
