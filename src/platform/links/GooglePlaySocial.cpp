#include "platform/links/GooglePlaySocial.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"
#include <algorithm>
#include <utility>

using enum GooglePlaySocial::ConnectionState;

static GooglePlayServices& Services()
{
    return GooglePlayServices::Get();
}

void GooglePlaySocial::Init(Answer onInit)
{
    if (!Platform::isAndroid() || Platform::isAmazon() || _state != Uninitialized) return onInit(false);
    if (!_isAvailable)
        _isAvailable =
            Services().CheckAvailability() == GooglePlayServices::Available || Services().IsPlayGamesInstalled();
    if (!*_isAvailable) return onInit(false);
    _state = Initializing;
    Services().Activate(Platform::isDevelopment());
    _state = Initialized;
    onInit(true);
}

void GooglePlaySocial::LogIn(Answer onLoggedIn, bool silentLogin)
{
    if (!IsInitialized()) return onLoggedIn(false);
    _state = LoggingIn;
    const auto finish = [this, onLoggedIn = std::move(onLoggedIn)](bool success) {
        _state = success ? LoggedIn : Initialized;
        _serverAuthCode = success ? Services().ServerAuthCode() : "";
        onLoggedIn(success);
    };
    if (Services().IsAuthenticated()) return finish(true);
    Services().Authenticate(silentLogin, [finish](bool success) { MainThread::Run([=] { finish(success); }); });
}

void GooglePlaySocial::GetUnusedServerAuthCode(std::function<void(bool, const std::string&)> callback)
{
    if (!IsLoggedIn()) return callback(false, {});
    if (!_serverAuthCode.empty()) return callback(true, std::exchange(_serverAuthCode, {}));
    Services().RequestServerAuthCode([callback = std::move(callback)](const std::string& first) {
        if (!first.empty()) return callback(true, first);
        Services().RequestServerAuthCode([callback](const std::string& second) { callback(!second.empty(), second); });
    });
}

void GooglePlaySocial::LoadAchievements(Answer onLoaded, bool forceRefresh)
{
    if (!IsLoggedIn()) return onLoaded(false);
    if (_achievements && !forceRefresh) return onLoaded(true);
    Services().LoadAchievements([this, onLoaded = std::move(onLoaded)](bool success, std::vector<Achievement> loaded) {
        if (success) _achievements = std::move(loaded);
        onLoaded(success);
    });
}

const GooglePlaySocial::Achievement* GooglePlaySocial::GetAchievement(std::string_view id) const
{
    if (!_achievements) return nullptr;
    const auto found = std::ranges::find(*_achievements, id, &Achievement::id);
    return found == _achievements->end() ? nullptr : &*found;
}

void GooglePlaySocial::UnlockAchievement(std::string_view id, Answer onUnlocked)
{
    if (!IsLoggedIn()) return onUnlocked(false);
    if (const Achievement* known = GetAchievement(id)) const_cast<Achievement*>(known)->percentComplete = 100;
    Services().UnlockAchievement(id, std::move(onUnlocked));
}

bool GooglePlaySocial::ShowAchievementsUI()
{
    if (!IsLoggedIn() || !Services().IsAuthenticated()) return false;
    Services().ShowAchievementsUI();
    return true;
}

void GooglePlaySocial::LogOut()
{
    if (!IsLoggedIn()) return;
    _state = Initialized;
    _serverAuthCode.clear();
    _achievements.reset();
    Services().SignOut();
}
