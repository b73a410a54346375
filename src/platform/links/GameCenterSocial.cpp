#include "platform/links/GameCenterSocial.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"
#include <algorithm>

using enum GameCenterSocial::ConnectionState;

void GameCenterSocial::Init(Answer onInit)
{
    if (!Platform::isIOS() && !Platform::isTvOS()) return onInit(false);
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
    if (_state != Initialized) return onLoggedIn(IsLoggedIn());
    _state = LoggingIn;
    GameCenterBridge::Get().Authenticate(
        [this, onLoggedIn = std::move(onLoggedIn)](bool success, const GameCenterBridge::UserInfo& user) {
            MainThread::Run([=, this] {
                _state = success ? LoggedIn : Initialized;
                if (success) _userInfo = user;
                onLoggedIn(success);
            });
        });
}

void GameCenterSocial::LoadAchievements(Answer onLoaded)
{
    if (!IsLoggedIn() || _playerAchievements) return onLoaded(IsLoggedIn());
    GameCenterBridge::Get().LoadAchievements(
        [this, onLoaded = std::move(onLoaded)](bool success, std::vector<AchievementInfo> loaded) {
            MainThread::Run([=, this] {
                if (success) _playerAchievements = loaded;
                onLoaded(success);
            });
        });
}

const GameCenterSocial::AchievementInfo* GameCenterSocial::GetPlayerAchievement(std::string_view id) const
{
    if (!_playerAchievements) return nullptr;
    const auto found = std::ranges::find(*_playerAchievements, id, &AchievementInfo::identifier);
    return found == _playerAchievements->end() ? nullptr : &*found;
}

void GameCenterSocial::UnlockAchievement(std::string_view identifier, Answer onUnlocked)
{
    if (!IsLoggedIn()) return onUnlocked(false);
    const std::string id(identifier);
    GameCenterBridge::Get().UnlockAchievement(id, [this, id, onUnlocked = std::move(onUnlocked)](bool success) {
        MainThread::Run([=, this] {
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
    _playerAchievements.reset();
}
