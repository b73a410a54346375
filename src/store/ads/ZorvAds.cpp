/*
 * Decides whether a placement may show an ad now, and records how watching one ended. The
 * placement determines the kind of ad, and the kind determines which cooldown and which last time
 * apply. CanShowAd combines this with the module's state and, for interstitials, the number of
 * games played.
 */
#include "store/ads/ZorvAds.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvStats.h"
#include "core/device/NetworkTime.h"
#include "core/settings/Config.h"
#include "store/StoreHost.h"
#include <algorithm>
#include <cmath>

void ZorvAds::AdWatchInfo::SetError(int error, std::string message)
{
    _error = error;
    _errorMessage = std::move(message);
    _isComplete = true;
}

// SetError also marks the watch as complete, so a simulated failure ends here with none of the
// steps set.
void ZorvAds::AdWatchInfo::Simulate(bool success)
{
    SetError(success ? int(SUCCESS) : int(ADS_UNKNOWN_ERROR));
    if (!success) return;
    AdOpened = AdStarted = AdEnded = AdRewarded = AdClosed = true;
    RewardName = "Simulation";
    RewardAmount = 1;
}

bool ZorvAds::IsConsentAge()
{
    // Consent counts from 16 on; at 15 it is still refused.
    return Settings::age() > 15;
}

bool ZorvAds::HasConsented()
{
    return IsConsentAge() && Zorv::IsLoggedIn() && Settings::PersonalizedAds();
}

bool ZorvAds::CanShowAd(AdPlacement placement)
{
    // Must come first, as the enabled state is read below.
    CheckEnabled();
    AdType type = AdType::None;
    GetAdUnit(placement, type);
    if (!_isInitialized || !_isEnabled || HasCooldown(placement)) return false;
    // A minimum, not an interval: with a setting of 3, two finished games are too few, and from
    // the third on this no longer holds an ad back.
    return type != AdType::Interstitial || Zorv::Stats().Game().GamesCompleted() >= Settings::adFrequencyGames();
}

void ZorvAds::GotoAdScreen(AdPlacement placement, UIManager::eState nextScreen)
{
    // The host learns the placement before the switch, so it is known when the ad screen opens.
    StoreHost::Get().SetAd(placement, nextScreen);
    UIManager::Goto(UIManager::eState::ad);
}

bool ZorvAds::GetCooldown(AdPlacement placement, int& secondsRemaining) const
{
    secondsRemaining = 0;
    AdType type = AdType::None;
    GetAdUnit(placement, type);
    if (placement == AdPlacement::DailyDeal || type == AdType::None) return false; // a deal doesn't wait
    constexpr int rewardCooldown = 45;
    const bool isReward = type == AdType::Reward;
    const int cooldown = isReward ? rewardCooldown : Settings::adInterstitialCooldown();
    const DateTime last = isReward ? Settings::lastAdRewardTime() : Settings::lastAdInterstitialTime();
    const double elapsed = (NetworkTime::UtcNow() - last).TotalSeconds();
    // Rounded up, so a running cooldown never shows 0. With 45 seconds and 12.3 elapsed, 32.7 are
    // left and 33 is given; after 50 it is 0 and the result is false.
    secondsRemaining = int(std::max(0.0, std::ceil(cooldown - elapsed)));
    return cooldown > elapsed;
}

bool ZorvAds::HasCooldown(AdPlacement placement) const
{
    int secondsRemaining = 0;
    return GetCooldown(placement, secondsRemaining);
}

// Sets the type in every case and returns the unit's name; an unlisted placement gets None and an
// empty name.
std::string_view ZorvAds::GetAdUnit(AdPlacement placement, AdType& type) const
{
    switch (placement) {
    case AdPlacement::GameStart:
        return type = AdType::Interstitial, Config::adUnitGameStartName;
    case AdPlacement::GameEnd:
        return type = AdType::Interstitial, Config::adUnitGameEndName;
    case AdPlacement::DailyDeal:
        return type = AdType::Reward, Config::adUnitDailyDealName;
    default:
        return type = AdType::None, std::string_view();
    }
}

void ZorvAds::Initialize()
{
    ZorvModule::Initialize();
    CheckEnabled();
}

void ZorvAds::Reset()
{
    ZorvModule::Reset();
    CheckEnabled();
}
