#pragma once
#include "platform/services/OutsideService.h"
#include <string>
#include <vector>

// Google's library for players and their achievements.
class GooglePlayServices : public OutsideService<GooglePlayServices> {
public:
    struct Achievement {
        std::string id;
        bool isUnlocked = false;
        double percentComplete = 0;
    };
    static constexpr int Available = 0, ServiceMissing = 1;

    virtual int CheckAvailability() const { return ServiceMissing; } // the code of Google's own check
    virtual bool IsPlayGamesInstalled() const { return false; }
    virtual void Activate(bool isLogging) {} // with codes for the backend and the player's profile
    virtual bool IsAuthenticated() const { return false; }
    virtual void Authenticate(bool isSilent, Answer done) { Refuse(done); } // from any thread
    virtual std::string ServerAuthCode() const { return {}; }               // of the last sign-in; good for one use
    virtual void RequestServerAuthCode(std::function<void(const std::string& code)> done) { done({}); }
    virtual void LoadAchievements(std::function<void(bool success, std::vector<Achievement>)> done) { done(false, {}); }
    virtual void UnlockAchievement(std::string_view id, Answer done) { Refuse(done); }
    virtual void ShowAchievementsUI() {}
    virtual void SignOut() {}
};
