#pragma once
#include "engine/base/Event.h"
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

// The kit that brings ads, with its own names. This one has none to show: the game runs where there are no ads, and the
// company's own kit would take its place elsewhere.
class IronSource {
public:
    enum class AdUnits { REWARDED_VIDEO, INTERSTITIAL };
    struct Placement {
        std::string rewardName;
        int rewardAmount = 0;
    };
    struct Error {
        int code = 0;
        std::string description;
    };
    struct Segment { // the kind of player
        std::optional<int> age, level;
    };
    struct ImpressionData {
        std::string adUnit, adNetwork, placement, country, instanceId, instanceName;
        std::optional<double> revenue, lifetimeRevenue;
        std::optional<int> conversionValue;
    };

    static IronSource& Get();                             // the one in use
    static void Set(IronSource& kit) { _current = &kit; } // before the game first asks for ads

    virtual ~IronSource() = default;
    virtual void init(std::string_view appKey, std::initializer_list<AdUnits> adUnits) {}
    virtual void validateIntegration() {}
    virtual void setConsent(bool consent) {}
    virtual void setUserId(std::string_view userId) {}
    virtual void setAdaptersDebug(bool enabled) {}
    virtual void setMetaData(std::string_view key, std::string_view value) {}
    virtual void setSegment(const Segment& segment) {}
    virtual void loadInterstitial() {}
    virtual bool isInterstitialReady() { return false; }
    virtual void showInterstitial(std::string_view placementName = {}) {}
    virtual bool isRewardedVideoAvailable() { return false; }
    virtual void showRewardedVideo(std::string_view placementName) {}
    virtual void onApplicationPause(bool pause) {}

    Event<bool> onRewardedVideoAvailabilityChangedEvent;
    Event<> onRewardedVideoAdOpenedEvent, onRewardedVideoAdStartedEvent, onRewardedVideoAdEndedEvent,
        onRewardedVideoAdClosedEvent;
    Event<const Placement&> onRewardedVideoAdClickedEvent, onRewardedVideoAdRewardedEvent;
    Event<const Error&> onRewardedVideoAdShowFailedEvent;
    Event<> onInterstitialAdReadyEvent, onInterstitialAdOpenedEvent, onInterstitialAdClickedEvent,
        onInterstitialAdShowSucceededEvent, onInterstitialAdClosedEvent;
    Event<const Error&> onInterstitialAdLoadFailedEvent, onInterstitialAdShowFailedEvent;
    Event<const ImpressionData&> onImpressionSuccessEvent;

private:
    static inline IronSource* _current = nullptr;
};

inline IronSource& IronSource::Get()
{
    static IronSource inert;
    return _current ? *_current : inert;
}
