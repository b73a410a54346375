/*
 * Passes events and user properties to Firebase Analytics while Firebase is available and
 * CheckEnabled has accepted the player; otherwise they are dropped, not stored. CheckEnabled also
 * sets consent, collection, user and game counts anew, so it has to run before anything can be
 * sent.
 */
#include "platform/analytics/FirebaseAnalyticsManager.h"
#include "backend/Zorv.h"
#include "backend/matches/ZorvStats.h"
#include "platform/analytics/FirebaseManager.h"
#include "store/ads/ZorvAds.h"

static FirebaseAnalytics& Service()
{
    return FirebaseAnalytics::Get();
}

bool FirebaseAnalyticsManager::IsInitialized()
{
    // Both are needed: without Firebase, CheckEnabled returns early and leaves the flag as it was.
    return _isInitialized && FirebaseManager::IsAvailable();
}

void FirebaseAnalyticsManager::CheckEnabled()
{
    if (!FirebaseManager::IsAvailable()) return;
    // Must be set before SetUserProperties is called, as each property passes through
    // IsInitialized and would be dropped.
    _isInitialized = Zorv::IsLoggedIn() && FirebaseManager::IsRequiredAge();
    if (!_isInitialized) Service().ResetAnalyticsData();
    Service().SetPersonalizesAds(_isInitialized && ZorvAds::HasConsented());
    Service().SetCollectionEnabled(_isInitialized);
    Service().SetUserId(_isInitialized ? std::to_string(Zorv::UserID()) : "");
    if (_isInitialized) SetUserProperties();
}

void FirebaseAnalyticsManager::SetUserProperties()
{
    const ZorvGameStatsData& stats = Zorv::Stats().Game();
    const auto set = [](std::string_view name, int games) { SetUserProperty(name, std::to_string(games)); };
    // A kind without stats counts as 0: 12 online games and no entry for those with friends give
    // 12 + 0 = 12.
    const auto count = [](const ZorvGameStatsData::Category& kind) { return kind ? kind->GamesCompleted() : 0; };
    set("gamesPlayedOnline", count(stats.Online()) + count(stats.PlayFriends()));
    set("gamesPlayedPassPlay", count(stats.PassAndPlay()));
    set("gamesPlayedSingle", count(stats.Singleplayer()));
    set("gamesPlayedScenario", count(stats.Scenario()));
    set("gamesPlayedTotal", stats.GamesCompleted());
}

void FirebaseAnalyticsManager::SetUserProperty(std::string_view name, const std::string& value)
{
    if (IsInitialized()) Service().SetUserProperty(name, value);
}

void FirebaseAnalyticsManager::SetCurrentScreen(std::string_view state, std::string_view className)
{
    LogEvent("screen_view", {{"screen_name", state}, {"screen_class", className}});
}

void FirebaseAnalyticsManager::LogEvent(std::string_view eventName, const Json::Object& parameters)
{
    if (IsInitialized()) Service().LogEvent(eventName, parameters);
}
