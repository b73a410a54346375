#pragma once
#include "platform/services/GameCenterBridge.h"
#include <optional>

// The player's session with Game Center.
class GameCenterSocial {
public:
    using Answer = GameCenterBridge::Answer;
    using AchievementInfo = GameCenterBridge::AchievementInfo;
    enum class ConnectionState { Uninitialized = 0, Initializing = 1, Initialized = 2, LoggingIn = 3, LoggedIn = 4 };

    bool IsInitialized() const { return _state >= ConnectionState::Initialized; }
    bool IsLoggedIn() const { return _state == ConnectionState::LoggedIn; }
    const GameCenterBridge::UserInfo& UserData() const { return _userInfo; }

    void Init(Answer onInit);
    void LogIn(Answer onLoggedIn); // says no while another one goes on
    void LogOut();

    void LoadAchievements(Answer onLoaded);
    const AchievementInfo* GetPlayerAchievement(std::string_view id) const; // of the loaded ones, or none
    void UnlockAchievement(std::string_view identifier, Answer onUnlocked);
    void ShowAchievementsUI(std::function<void()> onClose);

private:
    ConnectionState _state = ConnectionState::Uninitialized;
    GameCenterBridge::UserInfo _userInfo;
    std::optional<std::vector<AchievementInfo>> _playerAchievements;
};
