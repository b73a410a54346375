#pragma once
#include "engine/base/Json.h"
#include "platform/services/OutsideService.h"
#include <string>
#include <vector>

// Apple's Game Center.
class GameCenterBridge : public OutsideService<GameCenterBridge> {
public:
    // The last four let the backend check who it is; they are passed on as they come.
    struct UserInfo {
        std::string playerID, displayName, alias;
        bool isUnderage = false;
        std::string publicKeyUrl, signature, timestamp, salt;
    };
    struct AchievementInfo {
        std::string identifier;
        double percentComplete = 0;
        bool completed = false;
    };

    virtual void Initialize(Answer done) { Refuse(done); }
    virtual void Authenticate(std::function<void(bool success, const UserInfo&)> done) { done(false, {}); }
    virtual void LoadAchievements(std::function<void(bool success, std::vector<AchievementInfo>)> done)
    {
        done(false, {});
    }
    virtual void UnlockAchievement(std::string_view identifier, Answer done) { Refuse(done); }
    virtual void ShowAchievementsUI(std::function<void()> closed) { closed(); }
};
