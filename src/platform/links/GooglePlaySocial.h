#pragma once
#include "platform/services/GooglePlayServices.h"
#include <optional>

// The player's session with Google Play Games.
class GooglePlaySocial {
public:
    using Answer = GooglePlayServices::Answer;
    using Achievement = GooglePlayServices::Achievement;
    using AchievementDescription = GooglePlayServices::AchievementDescription;
    using Friend = GooglePlayServices::Friend;
    using GoogleAPIAvailabilityState = GooglePlayServices::GoogleAPIAvailabilityState;
    enum class ConnectionState { Uninitialized = 0, Initializing = 1, Initialized = 2, LoggingIn = 3, LoggedIn = 4 };

    bool IsInitialized() const { return _state >= ConnectionState::Initialized; }
    bool IsLoggedIn() const { return _state == ConnectionState::LoggedIn; }
    ConnectionState State() const { return _state; }
    GoogleAPIAvailabilityState AvailabilityState() const { return _availabilityState; }

    void Init(Answer onInit); // once; says no afterwards
    void LogIn(Answer onLoggedIn, bool silentLogin);
    void LogOut();
    // A code is good for one use. Only while signed in.
    void GetUnusedServerAuthCode(std::function<void(bool success, const std::string& code)> callback);

    // The player there; empty while nobody is signed in.
    std::string UserName() const;
    std::string UserId() const;
    std::string UserAvatarURL() const;

    // Each list is loaded once, or anew when that is forced. Before that it is empty, and so it is after signing out.
    void LoadFriends(Answer onLoaded, bool forceRefresh);
    const std::vector<Friend>& Friends() const { return _friends.items; }
    std::vector<std::string> FriendIds() const;
    void LoadAchievements(Answer onLoaded, bool forceRefresh);
    const std::vector<Achievement>& Achievements() const { return _achievements.items; }
    const Achievement* GetAchievement(std::string_view id) const; // or none
    void LoadAchievementDescriptions(Answer onLoaded, bool forceRefresh);
    const std::vector<AchievementDescription>& AchievementDescriptions() const
    {
        return _achievementDescriptions.items;
    }
    const AchievementDescription* GetAchievementDescription(std::string_view id) const;

    void UnlockAchievement(std::string_view id, Answer onUnlocked);
    bool ShowAchievementsUI(); // false when the player isn't signed in there

private:
    template <class Item> struct List {
        bool isLoaded = false;
        std::vector<Item> items;
        const Item* Find(std::string_view id) const;
    };
    using Services = GooglePlayServices;
    template <class Item>
    void Load(List<Item>& list, void (Services::*load)(Services::Loaded<Item>), Answer onLoaded, bool forceRefresh);

    ConnectionState _state = ConnectionState::Uninitialized;
    GoogleAPIAvailabilityState _availabilityState = GoogleAPIAvailabilityState::Undetermined; // asked once
    std::string _serverAuthCode;                                                              // not handed out yet
    List<Achievement> _achievements;
    List<AchievementDescription> _achievementDescriptions;
    List<Friend> _friends;
};
