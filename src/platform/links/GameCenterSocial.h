/*
 * Holds the state of a Game Center session, the signed-in user and what was loaded for them. The
 * lists are optionals, which keeps "not loaded" apart from "loaded and empty". Pointers given out
 * lead into these members, so they last only until the container changes or LogOut empties it.
 */
#pragma once
#include "platform/services/GameCenterBridge.h"
#include <optional>

// The player's session with Game Center.
class GameCenterSocial {
public:
    using Answer = GameCenterBridge::Answer;
    using FriendInfo = GameCenterBridge::FriendInfo;
    using AchievementInfo = GameCenterBridge::AchievementInfo;
    using AchievementDescriptionInfo = GameCenterBridge::AchievementDescriptionInfo;
    // The order matters: IsInitialized compares with >=, so LoggingIn (3) and LoggedIn (4) count
    // as initialized while Initializing (1) doesn't.
    enum class ConnectionState { Uninitialized = 0, Initializing = 1, Initialized = 2, LoggingIn = 3, LoggedIn = 4 };
    // One picture in one size. The playerID and size together are the key, so a player can have an
    // entry for each size.
    struct PlayerAvatarInfo {
        std::string playerID;
        GameCenterAvatarSize size;
        GameCenterBridge::Avatar avatar;
    };

    bool IsInitialized() const { return _state >= ConnectionState::Initialized; }
    bool IsLoggedIn() const { return _state == ConnectionState::LoggedIn; }
    // Filled by a successful LogIn and blank again after LogOut.
    const GameCenterBridge::UserInfo& UserData() const { return _userInfo; }

    void Init(Answer onInit);
    void LogIn(Answer onLoggedIn); // says no while another one goes on
    void LogOut();

    // Everything is loaded once for each player who signs in.
    void LoadFriends(Answer onFriendsLoaded);
    const std::vector<FriendInfo>* Friends() const { return _friends ? &*_friends : nullptr; } // or none yet
    void LoadPlayerAvatar(const std::string& playerID, GameCenterAvatarSize size,
                          std::function<void(const PlayerAvatarInfo*)> onAvatarLoaded); // none when it fails
    bool HasPlayerAvatar(std::string_view playerID, GameCenterAvatarSize size) const;
    void LoadAchievements(Answer onLoaded);
    // Null also while the list isn't loaded, so null alone doesn't prove that the player lacks it.
    const AchievementInfo* GetPlayerAchievement(std::string_view id) const; // of the loaded ones, or none
    void LoadAchievementDescriptions(Answer onLoaded);
    const AchievementDescriptionInfo* GetPlayerAchievementDescription(std::string_view id) const;
    void UnlockAchievement(std::string_view identifier, Answer onUnlocked);
    void ShowAchievementsUI(std::function<void()> onClose);

private:
    template <class Item> using List = std::optional<std::vector<Item>>; // none until it is loaded
    using Bridge = GameCenterBridge;
    // The load argument is the bridge method that fetches the list, so one body serves friends,
    // achievements and descriptions.
    template <class Item> void Load(List<Item>& list, void (Bridge::*load)(Bridge::Loaded<Item>), Answer onLoaded);
    const PlayerAvatarInfo* FindAvatar(std::string_view playerID, GameCenterAvatarSize size) const;

    ConnectionState _state = ConnectionState::Uninitialized;
    std::vector<PlayerAvatarInfo> _playerAvatarCache;
    GameCenterBridge::UserInfo _userInfo;
    List<FriendInfo> _friends;
    List<AchievementInfo> _playerAchievements;
    List<AchievementDescriptionInfo> _playerAchievementDescriptions;
};
