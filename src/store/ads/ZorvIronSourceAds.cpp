/*
 * Runs one ad request at a time against the IronSource kit, from ShowAd to the caller's callback.
 * ShowAd brings consent and sign-in up to date through CheckEnabled, then shows an ad that is
 * ready or waits for one; from there the kit's events and the timer in _loadTimeout carry the
 * request on. Its ends meet in OnAdComplete, which empties _watchInfo before calling back, so
 * handlers take an empty _watchInfo to mean that no request is waiting for them. CheckEnabled also
 * makes the kit's subscriptions after a sign-in and drops them after a sign-out.
 */
#include "store/ads/ZorvIronSourceAds.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "data/TranslationData.h"
#include "engine/sound/SoundMixer.h"
#include "ui/screens/OverlayScreen.h"
#include <fmt/format.h>

// The names stand in the order of the enum's values, and OnAdFailed sends them as the type of the
// ad.
template <> inline constexpr auto EnumNames<ZorvAds::AdType> =
    NamesInOrder<ZorvAds::AdType>({"None", "Reward", "Interstitial"});

// Can be called again at any time, and ShowAd does so for each request. Initialization happens
// once and survives a sign-out, so a later sign-in only renews consent and subscriptions.
void ZorvIronSourceAds::CheckEnabled()
{
    _simulationEnabled = Platform::isEditor() && Platform::SupportsAds();
    // Returns before the kit is told anything. In an editor whose platform has ads both flags
    // become true and ShowAd simulates; on a platform without ads both become false.
    if (Platform::isEditor() || !Platform::SupportsAds()) {
        _isInitialized = _isEnabled = _simulationEnabled;
        return;
    }
    const bool isLoggedIn = Zorv::IsLoggedIn();
    // Consent goes first, so that the kit knows it before InitSDK starts it and the first ad is
    // loaded.
    TellConsent(isLoggedIn);
    if (isLoggedIn && !_isInitialized) {
        InitSDK();
        _kit.loadInterstitial();
    }
    // Subscribing only when the list is empty keeps repeated calls from adding each handler twice.
    if (!isLoggedIn)
        _events.clear();
    else if (_events.empty())
        SubscribeToEvents();
    _isEnabled = isLoggedIn;
}

void ZorvIronSourceAds::TellConsent(bool isLoggedIn)
{
    const bool hasConsented = HasConsented();
    _kit.setConsent(hasConsented);
    _kit.setUserId(isLoggedIn ? std::to_string(Zorv::UserID()) : "");
    _kit.setAdaptersDebug(Platform::isDevelopment());
    _kit.setMetaData("do_not_sell", "true");
    // Somebody who isn't signed in is treated as a child, whatever IsConsentAge says.
    _kit.setMetaData("is_child_directed", isLoggedIn && IsConsentAge() ? "false" : "true");
    const char* isRestricted = hasConsented ? "false" : "true";
    _kit.setMetaData("AdMob_TFCD", isRestricted);
    _kit.setMetaData("AdMob_TFUA", isRestricted);
    _kit.setMetaData("AppLovin_AgeRestrictedUser", isRestricted);
    _kit.setMetaData("Facebook_IS_CacheFlag", hasConsented ? "ALL" : "NONE");
    _kit.setMetaData("AdColony_COPPA", isRestricted);
    IronSource::Segment segment;
    // Without consent the segment stays as constructed, so age and level are not passed on.
    if (hasConsented) segment = {Zorv::Age(), Zorv::User().Info().XPLevel()};
    _kit.setSegment(segment);
}

void ZorvIronSourceAds::InitSDK()
{
    _kit.init(Config::ironSourceAppKey(), {IronSource::AdUnits::REWARDED_VIDEO, IronSource::AdUnits::INTERSTITIAL});
    if (Platform::isDevelopment()) _kit.validateIntegration();
    _isInitialized = true;
}

// Most handlers only record something in _watchInfo; those for closing, failure and availability
// can end the request.
void ZorvIronSourceAds::SubscribeToEvents()
{
    auto listen = [this](auto& event, auto handler) { _events.push_back(event.Add(handler)); };
    auto note = [&](auto& event, bool AdWatchInfo::* flag) {
        // The handler outlives this function, so it copies this and the flag instead of referring
        // to them. It accepts whatever arguments an event brings, which lets one handler serve
        // events of different shapes.
        listen(event, [this, flag](auto&&...) {
            if (_watchInfo) (*_watchInfo).*flag = true;
        });
    };
    listen(_kit.onRewardedVideoAvailabilityChangedEvent, [this](bool is) { OnRewardAdAvailabilityChanged(is); });
    note(_kit.onRewardedVideoAdOpenedEvent, &AdWatchInfo::AdOpened);
    note(_kit.onRewardedVideoAdStartedEvent, &AdWatchInfo::AdStarted);
    note(_kit.onRewardedVideoAdEndedEvent, &AdWatchInfo::AdEnded);
    note(_kit.onRewardedVideoAdClickedEvent, &AdWatchInfo::AdClicked);
    // A reward doesn't end the request. OnRewardAdClosed does, at once if the reward is already
    // noted, or after a short wait that reads AdRewarded again.
    listen(_kit.onRewardedVideoAdRewardedEvent, [this](const IronSource::Placement& placement) {
        if (!_watchInfo) return;
        _watchInfo->AdRewarded = true;
        _watchInfo->RewardName = placement.rewardName;
        _watchInfo->RewardAmount = placement.rewardAmount;
    });
    listen(_kit.onRewardedVideoAdClosedEvent, [this] { OnRewardAdClosed(); });
    listen(_kit.onRewardedVideoAdShowFailedEvent, [this](const auto& error) { OnAdFailed(error, true); });

    listen(_kit.onInterstitialAdReadyEvent, [this] { OnInterstitialAdReady(); });
    note(_kit.onInterstitialAdOpenedEvent, &AdWatchInfo::AdOpened);
    note(_kit.onInterstitialAdClickedEvent, &AdWatchInfo::AdOpened);
    listen(_kit.onInterstitialAdShowSucceededEvent, [this] {
        if (!_watchInfo) return;
        _watchInfo->AdEnded = true;
        // An interstitial that stands in for a video has no reward event of its own, so being
        // shown earns the reward.
        if (_watchInfo->InterstitialAsReward) _watchInfo->AdRewarded = true;
    });
    listen(_kit.onInterstitialAdClosedEvent, [this] {
        if (!_watchInfo) return;
        _watchInfo->AdClosed = true;
        Complete(SUCCESS);
    });
    listen(_kit.onInterstitialAdLoadFailedEvent, [this](const auto& error) { OnAdFailed(error, false); });
    listen(_kit.onInterstitialAdShowFailedEvent, [this](const auto& error) { OnAdFailed(error, false); });
    listen(_kit.onImpressionSuccessEvent, &OnImpressionSuccess);
}

// A former request is dropped by Clear without its callback being called. The checks run in order
// and the first that applies decides: a placement that is cooling down reports the seconds left,
// even if its type is None.
void ZorvIronSourceAds::ShowAd(AdPlacement placement, Completion callback)
{
    CheckEnabled();
    Clear();
    _callback = std::move(callback);
    AdType type = AdType::None;
    const std::string_view adUnit = GetAdUnit(placement, type);
    AdWatchInfo& info = _watchInfo.emplace(placement, type, adUnit);

    int secondsRemaining = 0;
    if (_simulationEnabled)
        info.Simulate(true);
    else if (!Platform::SupportsAds())
        info.SetError(ADS_PLATFORM_NOT_SUPPORTED);
    else if (GetCooldown(placement, secondsRemaining))
        info.SetError(ADS_LOAD_COOLDOWN, std::to_string(secondsRemaining));
    else if (type == AdType::None)
        info.SetError(ADS_UNKNOWN_TYPE, std::string(adUnit));
    if (info.IsComplete()) return OnAdComplete();

    if (IsAdAvailable(type)) return StartAdOrFail();
    // No video is ready, so an interstitial may take its place. StartAd and the handlers read this
    // mark to allow it and to grant the reward.
    info.InterstitialAsReward = type == AdType::Reward;
    if (info.InterstitialAsReward && _kit.isInterstitialReady()) {
        StartAd();
        return;
    }
    // The timer starts before the load, so that an answer arriving at once finds it and can stop
    // it.
    _loadTimeout = Delay(Config::adLoadTimeout, [this] { Complete(ADS_LOAD_TIMEOUT); });
    _kit.loadInterstitial(); // whichever comes first
}

bool ZorvIronSourceAds::IsAdAvailable(AdType type)
{
    return type == AdType::Interstitial ? _kit.isInterstitialReady()
                                        : type == AdType::Reward && _kit.isRewardedVideoAvailable();
}

// Prefers an ad of the requested type and falls back to an interstitial only for a reward request.
// On false the sound stays muted until the caller completes the request, which unmutes it.
bool ZorvIronSourceAds::StartAd()
{
    SoundMixer::SetMuted(true);
    // A copy, since an answer during the show call can end the request and empty _watchInfo while
    // its ad unit is still in use.
    const AdWatchInfo info = *_watchInfo; // the kit may answer at once
    if (IsAdAvailable(info.Type())) {
        if (info.Type() == AdType::Reward)
            _kit.showRewardedVideo(info.AdUnit());
        else
            _kit.showInterstitial(info.AdUnit());
        return true;
    }
    if (!info.InterstitialAsReward || !_kit.isInterstitialReady()) return false;
    _kit.showInterstitial();
    return true;
}

void ZorvIronSourceAds::StartAdOrFail()
{
    if (!StartAd()) Complete(ADS_FAILED_TO_LOAD);
}

void ZorvIronSourceAds::OnRewardAdAvailabilityChanged(bool available)
{
    if (!_watchInfo || _watchInfo->AdOpened) return;
    _loadTimeout.Kill();
    if (available) return StartAdOrFail();
    // The flag outlasts the request, as Clear leaves it alone. The first time no video is
    // available the request fails with ADS_FAILED_TO_LOAD; the next time it succeeds with
    // AdRewarded set.
    if (!_availabilityFlag) {
        _availabilityFlag = true;
        return Complete(ADS_FAILED_TO_LOAD);
    }
    _watchInfo->AdRewarded = true;
    Complete(SUCCESS);
}

// The reward may come a little after the end.
void ZorvIronSourceAds::OnRewardAdClosed()
{
    if (!_watchInfo) return;
    _watchInfo->AdClosed = true;
    if (_watchInfo->AdRewarded) return Complete(SUCCESS);
    _loadTimeout.Kill();
    // Clear stops this timer together with the request, so the wait doesn't outlive the _watchInfo
    // it reads.
    _loadTimeout = Delay(1.5, [this] { Complete(_watchInfo->AdRewarded ? int(SUCCESS) : int(ADS_CANCEL)); });
}

void ZorvIronSourceAds::OnInterstitialAdReady()
{
    if (!_watchInfo || _watchInfo->AdOpened) return; // one for later
    _loadTimeout.Kill();
    // This also serves a reward request that was waiting. StartAd looks again and still takes a
    // video if one has become available meanwhile.
    StartAdOrFail();
}

// Also called when no request is waiting, for example when an interstitial loaded in advance
// fails; then only telemetry is sent. For a video, code 509 becomes SUCCESS with the reward
// granted, while 520 becomes ADS_FAILED_TO_LOAD with the message "IS:520".
void ZorvIronSourceAds::OnAdFailed(const IronSource::Error& error, bool isReward)
{
    constexpr int initFailure = 508;
    Telemetry::Parameters event;
    if (_watchInfo) {
        // Filled before Complete, which empties _watchInfo.
        event = {{"adUnit", _watchInfo->AdUnit()}, {"type", EnumUtil::ToString(_watchInfo->Type())}};
        const int code = GetError(error.code);
        if (code == SUCCESS && isReward) _watchInfo->AdRewarded = true;
        Complete(code, code == SUCCESS ? "" : fmt::format("IS:{}", error.code));
    }
    if (error.code == initFailure) InitSDK();
    event.insert(event.end(), {{"code", error.code}, {"errorCode", error.code}, {"description", error.description}});
    Telemetry::Get().SendEvent("AdIronSourceError", event);
}

// Where the company has no ad to show, the player doesn't suffer for it.
int ZorvIronSourceAds::GetError(int code)
{
    switch (code) {
    case 508:  // the start failed
    case 509:  // no ads to show
    case 510:  // an interstitial wasn't loaded
    case 524:  // enough of this placement
    case 526:  // enough of this kind
    case 1022: // one is shown already
    case 1023: // there is no video
    case 1036: // an interstitial is shown already
    case 1037:
        return SUCCESS;
    case 520: // no network
        return ADS_FAILED_TO_LOAD;
    default:
        return ADS_UNKNOWN_ERROR;
    }
}

// Needs a request in _watchInfo: handlers check for one first, and the timers are stopped by
// Clear.
void ZorvIronSourceAds::Complete(int error, std::string message)
{
    _watchInfo->SetError(error, std::move(message));
    OnAdComplete();
}

void ZorvIronSourceAds::OnAdComplete()
{
    SoundMixer::SetMuted(false);
    // Both copies are needed, because Clear empties the members and the rest of this method still
    // reads the result.
    const AdWatchInfo info = *_watchInfo;
    const Completion callback = _callback;
    Clear(); // the callback may ask for the next one
    if (callback) callback(info);

    if (info.Error() == SUCCESS) {
        const DateTime now = NetworkTime::UtcNow();
        if (info.Type() == AdType::Interstitial) {
            Settings::SetLastAdInterstitialTime(now);
            Telemetry::Get().SendEvent("AdInterstitialView", {{"Placement", info.AdUnit()}});
        } else if (info.Type() == AdType::Reward) {
            Settings::SetLastAdRewardTime(now);
            Telemetry::Get().SendEvent("AdRewardView", {{"Placement", info.AdUnit()}, {"Rewarded", info.AdRewarded}});
        }
        // The interstitial may have been used up, so the next is loaded ahead and a later ShowAd
        // can find it ready.
        if (info.Type() == AdType::Interstitial || info.InterstitialAsReward) _kit.loadInterstitial();
        return;
    }
    OverlayScreen* overlay = UIManager::overlay();
    // A player who closed the video early knows why there is no reward, so no message appears.
    if (info.Error() == ADS_CANCEL || !overlay) return;
    const auto& texts = TranslationData::copy();
    // Here the error message holds the seconds left, such as "45", and fills the gap in the text.
    if (info.Error() == ADS_LOAD_COOLDOWN)
        return overlay->Popup()->Open(OverlayPopup::Type::Error, texts.ui_home_rewardAdCooldown(),
                                      {info.ErrorMessage()});
    const std::string code = std::to_string(info.Error());
    overlay->Popup()->Open(OverlayPopup::Type::Error, texts.ui_home_rewardAdFailed(),
                           {info.ErrorMessage().empty() ? code : fmt::format("{} ({})", code, info.ErrorMessage())});
}

void ZorvIronSourceAds::Clear()
{
    _loadTimeout.Kill();
    _callback = {};
    _watchInfo.reset();
}

void ZorvIronSourceAds::OnImpressionSuccess(const IronSource::ImpressionData& impression)
{
    Telemetry::Parameters event = {{"adUnit", impression.adUnit},         {"adNetwork", impression.adNetwork},
                                   {"placement", impression.placement},   {"country", impression.country},
                                   {"instanceId", impression.instanceId}, {"instanceName", impression.instanceName}};
    // Figures the kit left out are omitted from the event, so they can't be mistaken for zero.
    if (impression.revenue) event.emplace_back("revenue", *impression.revenue);
    if (impression.lifetimeRevenue) event.emplace_back("lifetimeRevenue", *impression.lifetimeRevenue);
    if (impression.conversionValue) event.emplace_back("conversionValue", *impression.conversionValue);
    Telemetry::Get().SendEvent("AdIronSourceImpression", event);
}

void ZorvIronSourceAds::OnApplicationPause(bool pause)
{
    if (Platform::SupportsAds() && _isInitialized) _kit.onApplicationPause(pause);
}

void ZorvIronSourceAds::ClearPrefs()
{
    ZorvAds::ClearPrefs();
    CachedPrefs::Delete(ATTFlagKey);
}
