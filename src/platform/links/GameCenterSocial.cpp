/*
 * Takes a player through starting Game Center, signing in and signing out, and keeps what was
 * loaded meanwhile. Init and then LogIn move _state forward, and a failure moves it back a step so
 * that the call can be tried again. Answers from the bridge go through MainThread::Run before they
 * touch the members, and a list or avatar that arrives while nobody is signed in is dropped. The
 * pending callbacks hold a bare this, so the object has to outlive them.
 */
#include "platform/links/GameCenterSocial.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"
#include <algorithm>

using enum GameCenterSocial::ConnectionState;

void GameCenterSocial::Init(Answer onInit)
{
    if (!Platform::isIOS() && !Platform::isTvOS()) return onInit(false);
    // Once started, this says yes without starting again; while the first start is still running
    // it says no.
    if (_state != Uninitialized) return onInit(IsInitialized());
    _state = Initializing;
    GameCenterBridge::Get().Initialize([this, onInit = std::move(onInit)](bool success) {
        MainThread::Run([=, this] {
            _state = success ? Initialized : Uninitialized;
            onInit(success);
        });
    });
}

void GameCenterSocial::LogIn(Answer onLoggedIn)
{
    // A player already signed in gets yes; before Init has succeeded, or during another sign-in,
    // the answer is no.
    if (_state != Initialized) return onLoggedIn(IsLoggedIn());
    _state = LoggingIn;
    GameCenterBridge::Get().Authenticate(
        [this, onLoggedIn = std::move(onLoggedIn)](bool success, const GameCenterBridge::UserInfo& user) {
            // Capturing by value copies the user behind the reference, which may be gone by the
            // time this runs.
            MainThread::Run([=, this] {
                _state = success ? LoggedIn : Initialized;
                if (success) _userInfo = user;
                onLoggedIn(success);
            });
        });
}

// What was asked for before the player has signed out is of nobody any more.
template <class Item>
void GameCenterSocial::Load(List<Item>& list, void (Bridge::*load)(Bridge::Loaded<Item>), Answer onLoaded)
{
    // A list that was loaded counts as a success and isn't fetched again, even if it came back
    // empty.
    if (!IsLoggedIn() || list) return onLoaded(IsLoggedIn());
    (GameCenterBridge::Get().*
     load)([this, &list, onLoaded = std::move(onLoaded)](bool success, std::vector<Item> loaded) {
        // The list is captured by reference because the member itself has to be filled; a copy
        // would lose the result.
        MainThread::Run([=, this, &list] {
            const bool isKept = success && IsLoggedIn();
            if (isKept) list = loaded;
            onLoaded(isKept);
        });
    });
}

template <class Item> static const Item* Find(const std::optional<std::vector<Item>>& list, std::string_view identifier)
{
    if (!list) return nullptr;
    const auto found = std::ranges::find(*list, identifier, &Item::identifier);
    return found == list->end() ? nullptr : &*found;
}

void GameCenterSocial::LoadFriends(Answer onFriendsLoaded)
{
    Load(_friends, &Bridge::LoadFriends, std::move(onFriendsLoaded));
}

void GameCenterSocial::LoadAchievements(Answer onLoaded)
{
    Load(_playerAchievements, &Bridge::LoadAchievements, std::move(onLoaded));
}

void GameCenterSocial::LoadAchievementDescriptions(Answer onLoaded)
{
    Load(_playerAchievementDescriptions, &Bridge::LoadAchievementDescriptions, std::move(onLoaded));
}

const GameCenterSocial::AchievementInfo* GameCenterSocial::GetPlayerAchievement(std::string_view id) const
{
    return Find(_playerAchievements, id);
}

const GameCenterSocial::AchievementDescriptionInfo*
GameCenterSocial::GetPlayerAchievementDescription(std::string_view id) const
{
    return Find(_playerAchievementDescriptions, id);
}

const GameCenterSocial::PlayerAvatarInfo* GameCenterSocial::FindAvatar(std::string_view playerID,
                                                                       GameCenterAvatarSize size) const
{
    const auto found = std::ranges::find_if(_playerAvatarCache, [&](const PlayerAvatarInfo& info) {
        return info.playerID == playerID && info.size == size;
    });
    return found == _playerAvatarCache.end() ? nullptr : &*found;
}

bool GameCenterSocial::HasPlayerAvatar(std::string_view playerID, GameCenterAvatarSize size) const
{
    return FindAvatar(playerID, size);
}

void GameCenterSocial::LoadPlayerAvatar(const std::string& playerID, GameCenterAvatarSize size,
                                        std::function<void(const PlayerAvatarInfo*)> onAvatarLoaded)
{
    // Signed out, the cache is empty and the answer is null; otherwise the cached picture is
    // handed over without asking the bridge.
    if (!IsLoggedIn() || HasPlayerAvatar(playerID, size)) return onAvatarLoaded(FindAvatar(playerID, size));
    GameCenterBridge::Get().LoadPlayerAvatar(playerID, size,
                                             [=, this](bool success, const GameCenterBridge::Avatar& avatar) {
                                                 MainThread::Run([=, this] {
                                                     if (success && IsLoggedIn())
                                                         _playerAvatarCache.push_back({playerID, size, avatar});
                                                     // Looked up after the insert, as push_back may move
                                                     // the entries. The pointer holds until the cache
                                                     // next grows or is cleared.
                                                     onAvatarLoaded(FindAvatar(playerID, size));
                                                 });
                                             });
}

void GameCenterSocial::UnlockAchievement(std::string_view identifier, Answer onUnlocked)
{
    if (!IsLoggedIn()) return onUnlocked(false);
    const std::string id(identifier);
    GameCenterBridge::Get().UnlockAchievement(id, [this, id, onUnlocked = std::move(onUnlocked)](bool success) {
        MainThread::Run([=, this] {
            // A list that isn't loaded stays unset: holding just this entry, it would pass for
            // complete in Load and the rest would not be fetched.
            if (success && _playerAchievements) _playerAchievements->push_back({id, 100, true});
            onUnlocked(success);
        });
    });
}

void GameCenterSocial::ShowAchievementsUI(std::function<void()> onClose)
{
    if (!IsLoggedIn()) return onClose();
    GameCenterBridge::Get().ShowAchievementsUI([onClose = std::move(onClose)] { MainThread::Run(onClose); });
}

void GameCenterSocial::LogOut()
{
    if (!IsLoggedIn()) return;
    _state = Initialized;
    _userInfo = {};
    _playerAvatarCache.clear();
    // These are reset and not merely cleared, since a list that is set but empty would count as
    // loaded for the next player.
    _friends.reset();
    _playerAchievements.reset();
    _playerAchievementDescriptions.reset();
}
