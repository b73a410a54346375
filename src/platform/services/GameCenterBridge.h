/*
 * Interface to sign-in, friends, avatars and achievements on Apple's devices, with plain structs
 * for what comes back. Each request takes a callback and the base class calls it with failure
 * before the request returns. Callers therefore have to set any waiting state before the call, or
 * the answer is overwritten.
 */
#pragma once
#include "platform/services/OutsideService.h"
#include <memory>
#include <string>
#include <vector>

class Texture;

enum class GameCenterAvatarSize { Small, Normal };

// Apple's Game Center.
class GameCenterBridge : public OutsideService<GameCenterBridge> {
public:
    // What can fail on Apple's side. Answers only say whether it went well.
    enum class GameCenterErrorCode {
        // The values count up from 0 without being written out, so a new entry in the middle
        // shifts those after it: NotInitialized is 2 only while two stand before it.
        Success,
        Unknown,
        NotInitialized,
        AuthenticationError,
        AuthenticationFailure,
        NotAuthenticated,
        SerializationError,
        DeserializationError,
        LoadFriendsError,
        LoadAchievementsError,
        LoadAchievementDescriptionsError,
        PlatformError,
        GameCenterViewControllerError,
        NoAchievementError,
        UnlockAchievementError,
        LoadPlayerAvatarError,
        NoPlayerError,
        InvalidPlayerAvatarSize,
    };
    // The last four let the backend check who it is; they are passed on as they come.
    struct UserInfo {
        std::string playerID, displayName, alias;
        bool isUnderage = false;
        std::string publicKeyUrl, signature, timestamp, salt;
    };
    struct FriendInfo {
        std::string playerID, displayName, alias;
    };
    struct AchievementInfo {
        std::string identifier;
        double percentComplete = 0;
        bool completed = false;
    };
    // Holds the texts and points, while AchievementInfo holds the progress; identifier is in both
    // and links them.
    struct AchievementDescriptionInfo {
        std::string identifier, groupIdentifier, title, achievedDescription, unachievedDescription;
        int maximumPoints = 0;
        bool isHidden = false, isReplayable = false;
    };
    // Look at success first: an empty list alone can't tell a failure from a player who has no
    // entries.
    template <class Item> using Loaded = std::function<void(bool success, std::vector<Item>)>;
    using Avatar = std::shared_ptr<const Texture>;

    virtual void Initialize(Answer done) { Refuse(done); }
    virtual void Authenticate(std::function<void(bool success, const UserInfo&)> done) { done(false, {}); }
    virtual void LoadFriends(Loaded<FriendInfo> done) { done(false, {}); }
    virtual void LoadPlayerAvatar(const std::string& playerID, GameCenterAvatarSize size,
                                  std::function<void(bool success, Avatar)> done)
    {
        // The avatar is a null pointer here, so it mustn't be used without checking success.
        done(false, {});
    }
    virtual void LoadAchievements(Loaded<AchievementInfo> done) { done(false, {}); }
    virtual void LoadAchievementDescriptions(Loaded<AchievementDescriptionInfo> done) { done(false, {}); }
    virtual void UnlockAchievement(std::string_view identifier, Answer done) { Refuse(done); }
    // Reports closing at once though nothing was opened, so a game that pauses until then isn't
    // stuck.
    virtual void ShowAchievementsUI(std::function<void()> closed) { closed(); }
};
