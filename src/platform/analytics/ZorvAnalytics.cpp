/*
 * Spreads each event over two services, Firebase and AppsFlyer, turning its parameters into the
 * form that each takes. Events from matches are converted first and then go the same way as the
 * others. Availability is asked for anew with every event, so one service can be missing without
 * keeping the other from its share. Lines and keys for crash reports take a path of their own.
 */
#include "platform/analytics/ZorvAnalytics.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "platform/analytics/AppsFlyerManager.h"
#include "platform/analytics/FirebaseAnalyticsManager.h"
#include "platform/analytics/FirebaseCrashlyticsManager.h"

namespace {
// Lists and objects are left out.
Json::Object ForFirebase(const Telemetry::Parameters& parameters)
{
    Json::Object converted;
    for (const auto& [name, value] : parameters) {
        if (value.IsList() || value.IsObject()) continue;
        const bool* flag = value.As<bool>();
        // Null is asked for first and becomes a text. A flag becomes "Yes" or "No" here, whereas
        // AsTexts writes "True" or "False" for the same value.
        converted.emplace_back(name, value.IsNull() ? Json("null") : flag ? Json(*flag ? "Yes" : "No") : value);
    }
    return converted;
}

std::map<std::string, std::string> AsTexts(const Telemetry::Parameters& parameters)
{
    std::map<std::string, std::string> texts;
    for (const auto& [name, value] : parameters) {
        const std::string* text = value.As<std::string>();
        const bool* flag = value.As<bool>();
        // Only what is neither text nor flag goes through Write, so lists and objects, which
        // ForFirebase drops, are kept here. Of two values with one name the first stays.
        texts.emplace(name, text ? *text : flag ? (*flag ? "True" : "False") : value.Write());
    }
    return texts;
}
} // namespace

ZorvAnalytics& Zorv::Analytics()
{
    // Made at the first call and never deleted, so it can still be used while other statics are
    // being destroyed at exit.
    static ZorvAnalytics& analytics = *new ZorvAnalytics;
    return analytics;
}

bool ZorvAnalytics::IsFirebaseAvailable()
{
    return Platform::SupportsFirebase() && FirebaseAnalyticsManager::IsInitialized();
}

bool ZorvAnalytics::IsAppsFlyerAvailable()
{
    return Platform::SupportsAppsFlyer() && AppsFlyerManager::IsAvailable();
}

void ZorvAnalytics::SendEvent(std::string_view name, const Telemetry::Parameters& parameters)
{
    if (IsFirebaseAvailable()) FirebaseAnalyticsManager::LogEvent(name, ForFirebase(parameters));
    if (IsAppsFlyerAvailable()) AppsFlyerManager::SendEvent(name, AsTexts(parameters));
}

void ZorvAnalytics::SendEvent(std::string_view name, const MatchAnalytics::Parameters& parameters)
{
    // The conversion picks the overload that sends; handing on the parameters as they are would
    // call this method again without end.
    SendEvent(name, Telemetry::Parameters(parameters.begin(), parameters.end()));
}

void ZorvAnalytics::SendBattle(const Battle& battle)
{
    // Spares building the list when neither service would take it.
    if (!IsAvailable()) return;
    SendEvent(battle.isBalanced ? "GameDiceBalancedBlitz" : "GameDiceRandomBlitz",
              Telemetry::Parameters{{"AttackerWin", battle.attackerWins},
                                    {"AttackerStart", battle.attackerStart},
                                    {"AttackerEnd", battle.attackerEnd},
                                    {"AttackerDice", battle.attackerDice},
                                    {"DefenderStart", battle.defenderStart},
                                    {"DefenderEnd", battle.defenderEnd},
                                    {"DefenderDice", battle.defenderDice},
                                    {"DefenderFavour", battle.defenderFavour}});
}

void ZorvAnalytics::SetCurrentScreen(std::string_view state, std::string_view screenClass)
{
    if (IsFirebaseAvailable()) FirebaseAnalyticsManager::SetCurrentScreen(state, screenClass);
}

void ZorvAnalytics::Log(std::string_view line)
{
    FirebaseCrashlyticsManager::Log(line);
}

void ZorvAnalytics::SetCrashKey(std::string_view key, std::string_view value)
{
    FirebaseCrashlyticsManager::SetCustomKey(key, value);
}

// Who plays decides which of them may know.
void ZorvAnalytics::CheckEnabled()
{
    // Asks for the platform alone, since this runs at Initialize, when the services needn't be up
    // yet, and again with every OnUserData.
    if (Platform::SupportsFirebase()) {
        FirebaseCrashlyticsManager::CheckEnabled();
        FirebaseAnalyticsManager::CheckEnabled();
    }
    if (Platform::SupportsAppsFlyer()) AppsFlyerManager::Init();
}
