#pragma once
#include "platform/services/GooglePlayServices.h"
#include <optional>

// The player's session with Google Play Games.
class GooglePlaySocial {
public:
    using Answer = GooglePlayServices::Answer;
    using Achievement = GooglePlayServices::Achievement;
    enum class ConnectionState { Uninitialized = 0, Initializing = 1, Initialized = 2, LoggingIn = 3, LoggedIn = 4 };

    bool IsInitialized() const { return _state >= ConnectionState::Initialized; }
    bool IsLoggedIn() const { return _state == ConnectionState::LoggedIn; }
    ConnectionState State() const { return _state; }

    void Init(Answer onInit); // once; says no afterwards
    void LogIn(Answer onLoggedIn, bool silentLogin);
    void LogOut();
    // A code is good for one use. Only while signed in.
    void GetUnusedServerAuthCode(std::function<void(bool success, const std::string& code)> callback);

    void LoadAchievements(Answer onLoaded, bool forceRefresh);
    const Achievement* GetAchievement(std::string_view id) const; // of the loaded ones, or none
    void UnlockAchievement(std::string_view id, Answer onUnlocked);
    bool ShowAchievementsUI(); // false when the player isn't signed in there

private:
    ConnectionState _state = ConnectionState::Uninitialized;
    std::optional<bool> _isAvailable; // on this device; asked once
    std::string _serverAuthCode;      // not handed out yet
    std::optional<std::vector<Achievement>> _achievements;
};
