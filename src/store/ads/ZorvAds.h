#pragma once
#include "backend/ZorvModule.h"
#include "core/ZorvErrorCode.h"
#include "ui/screens/UIManager.h"
#include <functional>
#include <string>
#include <string_view>

// Decides whether an ad may be shown, and shows it. A desktop has none.
class ZorvAds : public ZorvModule {
public:
    enum class AdPlacement { None, GameStart, GameEnd, DailyDeal };
    enum class AdType { None = 0, Reward = 1, Interstitial = 2 };

    // An ad from the request to its end.
    class AdWatchInfo {
    public:
        AdWatchInfo(AdPlacement placement, AdType type, std::string_view adUnit)
            : _placement(placement), _type(type), _adUnit(adUnit)
        {
        }
        AdPlacement Placement() const { return _placement; }
        AdType Type() const { return _type; }
        const std::string& AdUnit() const { return _adUnit; } // empty without one
        bool IsComplete() const { return _isComplete; }
        int Error() const { return _error; } // SUCCESS, or why there was none
        const std::string& ErrorMessage() const { return _errorMessage; }

        void SetError(int error, std::string message = {});
        void Simulate(bool success);

        bool AdOpened = false, AdStarted = false, AdEnded = false, AdClicked = false, AdClosed = false;
        bool AdRewarded = false; // the player has earned what the ad was for
        bool InterstitialAsReward = false;
        std::string RewardName;
        int RewardAmount = 0;

    private:
        AdPlacement _placement;
        AdType _type;
        std::string _adUnit;
        bool _isComplete = false;
        int _error = SUCCESS;
        std::string _errorMessage;
    };
    using Completion = std::function<void(const AdWatchInfo& info)>;

    bool IsInitialized() const { return _isInitialized; }
    bool IsEnabled() const { return _isEnabled; }
    static bool IsConsentAge(); // 16 or older
    static bool HasConsented(); // to ads made for this player

    virtual void CheckEnabled() = 0; // after anything that decides about ads has changed
    virtual void ShowAd(AdPlacement placement, Completion callback = {}) = 0;
    virtual bool CanShowAd(AdPlacement placement);
    virtual void GotoAdScreen(AdPlacement placement, UIManager::eState nextScreen);
    virtual void OnApplicationPause(bool pause) {}
    virtual bool GetCooldown(AdPlacement placement, int& secondsRemaining) const; // it has to wait so long
    virtual bool HasCooldown(AdPlacement placement) const;
    virtual std::string_view GetAdUnit(AdPlacement placement, AdType& type) const;

    void Initialize() override;
    void Reset() override;

protected:
    bool _isInitialized = false, _isEnabled = false;
};
