/*
 * Hands keys, messages and exceptions to Firebase Crashlytics while _enabled is set, and drops
 * them otherwise. CheckEnabled sets it, so whatever is logged before that call is lost.
 */
#include "platform/analytics/FirebaseCrashlyticsManager.h"
#include "backend/Zorv.h"
#include "engine/base/Culture.h"
#include "platform/analytics/FirebaseManager.h"

void FirebaseCrashlyticsManager::CheckEnabled()
{
    // Nothing is decided without Firebase, so this has to be called again once FirebaseManager has
    // started it.
    if (!FirebaseManager::IsAvailable()) return;
    _enabled = Zorv::IsLoggedIn() && Zorv::IsAdult();
    FirebaseCrashlytics& reporter = FirebaseCrashlytics::Get();
    reporter.SetCollectionEnabled(_enabled);
    reporter.SetUserId(_enabled ? std::to_string(Zorv::UserID()) : "");
    if (_enabled) reporter.SetCustomKey("culture", Culture::Name());
}

void FirebaseCrashlyticsManager::SetCustomKey(std::string_view key, std::string_view value)
{
    if (_enabled) FirebaseCrashlytics::Get().SetCustomKey(key, value);
}

void FirebaseCrashlyticsManager::Log(std::string_view message)
{
    if (_enabled) FirebaseCrashlytics::Get().Log(message);
}

void FirebaseCrashlyticsManager::LogException(const std::exception& exception)
{
    if (_enabled) FirebaseCrashlytics::Get().LogException(exception);
}
