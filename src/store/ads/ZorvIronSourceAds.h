#pragma once
#include "core/settings/CachedPrefs.h"
#include "engine/scene/Tween.h"
#include "store/ads/IronSource.h"
#include "store/ads/ZorvAds.h"
#include <optional>
#include <vector>

// Shows the ads of one company. There is one request at a time; a new one takes the place of the former.
class ZorvIronSourceAds final : public ZorvAds {
public:
    explicit ZorvIronSourceAds(IronSource& kit) : _kit(kit) {}

    static bool ATTFlag() { return CachedPrefs::Get(ATTFlagKey, false); } // the player was asked about tracking
    static void SetATTFlag(bool value) { CachedPrefs::Set(ATTFlagKey, value); }

    void CheckEnabled() override;
    void ShowAd(AdPlacement placement, Completion callback = {}) override;
    void OnApplicationPause(bool pause) override;
    void ClearPrefs() override;

private:
    static constexpr std::string_view ATTFlagKey = "ZorvIronSourceAds.ATTFlag";

    void InitSDK();
    void TellConsent(bool isLoggedIn);
    void SubscribeToEvents();
    bool IsAdAvailable(AdType type);
    bool StartAd();
    void StartAdOrFail();
    void Complete(int error, std::string message = {});
    void OnAdComplete();
    void Clear();

    void OnRewardAdAvailabilityChanged(bool available);
    void OnRewardAdClosed();
    void OnInterstitialAdReady();
    void OnAdFailed(const IronSource::Error& error, bool isReward);
    static int GetError(int code);
    static void OnImpressionSuccess(const IronSource::ImpressionData& impression);

    IronSource& _kit;
    Completion _callback;
    std::optional<AdWatchInfo> _watchInfo; // of the request in progress
    std::vector<EventToken> _events;       // empty while nobody is signed in
    bool _simulationEnabled = false;
    Tween _loadTimeout;             // or the wait for a late reward
    bool _availabilityFlag = false; // there was no video once; from then on its reward is given without one
};
