/*
 * Checks that Google Play Games can be used, activates it, signs the player in and holds the lists
 * and the server auth code until sign-out. Init has to succeed before LogIn, and LogIn before a
 * list is loaded or an achievement unlocked. A successful load replaces its list whole, so
 * pointers from GetAchievement and GetAchievementDescription don't outlast a forced refresh or
 * LogOut.
 */
#include "platform/links/GooglePlaySocial.h"
#include "core/device/Platform.h"
#include "engine/base/MainThread.h"
#include <algorithm>
#include <utility>

using enum GooglePlaySocial::ConnectionState;

static GooglePlayServices& Google()
{
    return GooglePlayServices::Get();
}

void GooglePlaySocial::Init(Answer onInit)
{
    if (!Platform::isAndroid() || Platform::isAmazon() || _state != Uninitialized) return onInit(false);
    using enum GoogleAPIAvailabilityState;
    // The result is kept, so a later Init doesn't check again. A check that fails still ends as
    // Success if Play Games is installed, and as ServiceMissing if not.
    if (_availabilityState == Undetermined) {
        _availabilityState = Google().CheckAvailability();
        if (_availabilityState != Success)
            _availabilityState = Google().IsPlayGamesInstalled() ? Success : ServiceMissing;
    }
    if (_availabilityState != Success) return onInit(false);
    _state = Initializing;
    Google().Activate(Platform::isDevelopment());
    _state = Initialized;
    onInit(true);
}

void GooglePlaySocial::LogIn(Answer onLoggedIn, bool silentLogin)
{
    // LoggedIn passes this test too, so a signed-in player can go through LoggingIn again.
    if (!IsInitialized()) return onLoggedIn(false);
    _state = LoggingIn;
    // Both ways in end here, at once or after Authenticate. The callback takes a copy, because
    // this local may be gone by then.
    const auto finish = [this, onLoggedIn = std::move(onLoggedIn)](bool success) {
        _state = success ? LoggedIn : Initialized;
        // Stored before onLoggedIn is called, so that the caller can ask for the code right there.
        _serverAuthCode = success ? Google().ServerAuthCode() : "";
        onLoggedIn(success);
    };
    if (Google().IsAuthenticated()) return finish(true);
    Google().Authenticate(silentLogin, [finish](bool success) { MainThread::Run([=] { finish(success); }); });
}

void GooglePlaySocial::GetUnusedServerAuthCode(std::function<void(bool, const std::string&)> callback)
{
    if (!IsLoggedIn()) return callback(false, {});
    // The exchange empties the field as the code is handed out, so the next call has to request a
    // new one.
    if (!_serverAuthCode.empty()) return callback(true, std::exchange(_serverAuthCode, {}));
    Google().RequestServerAuthCode([callback = std::move(callback)](const std::string& first) {
        // An empty answer leads to one more request. Empty and then "abc" gives true with "abc";
        // empty twice gives false.
        if (!first.empty()) return callback(true, first);
        Google().RequestServerAuthCode([callback](const std::string& second) { callback(!second.empty(), second); });
    });
}

std::string GooglePlaySocial::UserName() const
{
    // Read from Google on each call and not stored, so LogOut has no name to clear.
    return IsLoggedIn() ? Google().UserName() : "";
}

std::string GooglePlaySocial::UserId() const
{
    return IsLoggedIn() ? Google().UserId() : "";
}

std::string GooglePlaySocial::UserAvatarURL() const
{
    return IsLoggedIn() ? Google().UserAvatarURL() : "";
}

// What was asked for before the player has signed out is of nobody any more.
template <class Item> void GooglePlaySocial::Load(List<Item>& list, void (Services::*load)(Services::Loaded<Item>),
                                                  Answer onLoaded, bool forceRefresh)
{
    if (!IsLoggedIn()) return onLoaded(false);
    // The flag is tested and not the items, because a player without friends has a loaded list
    // that is empty.
    if (list.isLoaded && !forceRefresh) return onLoaded(true);
    (Google().*load)([this, &list, onLoaded = std::move(onLoaded)](bool success, std::vector<Item> loaded) {
        // A player who signed out meanwhile turns success into no. The list and its flag then stay
        // as they were, as they do when a forced refresh fails.
        success &= IsLoggedIn();
        if (success) list = {true, std::move(loaded)};
        onLoaded(success);
    });
}

template <class Item> const Item* GooglePlaySocial::List<Item>::Find(std::string_view id) const
{
    const auto found = std::ranges::find(items, id, &Item::id);
    return found == items.end() ? nullptr : &*found;
}

void GooglePlaySocial::LoadFriends(Answer onLoaded, bool forceRefresh)
{
    Load(_friends, &Services::LoadFriends, std::move(onLoaded), forceRefresh);
}

std::vector<std::string> GooglePlaySocial::FriendIds() const
{
    std::vector<std::string> ids;
    for (const Friend& known : _friends.items) ids.push_back(known.id);
    return ids;
}

void GooglePlaySocial::LoadAchievements(Answer onLoaded, bool forceRefresh)
{
    Load(_achievements, &Services::LoadAchievements, std::move(onLoaded), forceRefresh);
}

const GooglePlaySocial::Achievement* GooglePlaySocial::GetAchievement(std::string_view id) const
{
    return _achievements.Find(id);
}

void GooglePlaySocial::LoadAchievementDescriptions(Answer onLoaded, bool forceRefresh)
{
    Load(_achievementDescriptions, &Services::LoadAchievementDescriptions, std::move(onLoaded), forceRefresh);
}

const GooglePlaySocial::AchievementDescription* GooglePlaySocial::GetAchievementDescription(std::string_view id) const
{
    return _achievementDescriptions.Find(id);
}

void GooglePlaySocial::UnlockAchievement(std::string_view id, Answer onUnlocked)
{
    if (!IsLoggedIn()) return onUnlocked(false);
    for (Achievement& known : _achievements.items)
        if (known.id == id) known.percentComplete = 100;
    Google().UnlockAchievement(id, std::move(onUnlocked));
}

bool GooglePlaySocial::ShowAchievementsUI()
{
    if (!IsLoggedIn() || !Google().IsAuthenticated()) return false;
    Google().ShowAchievementsUI();
    return true;
}

void GooglePlaySocial::LogOut()
{
    if (!IsLoggedIn()) return;
    _state = Initialized;
    _serverAuthCode.clear();
    // Assigning {} also sets isLoaded back to false, so the next player's lists are fetched anew.
    _achievements = {};
    _achievementDescriptions = {};
    _friends = {};
    Google().SignOut();
}
