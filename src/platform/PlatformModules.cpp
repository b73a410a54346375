/*
 * Wires the platform's services into the lower modules, starts them, and stops two of them at the
 * end. HandInPlatformModules only sets hosts and pointers; StartPlatformServices then starts what
 * the platform and, for Firebase, the player's sign-in allow.
 */
#include "platform/PlatformModules.h"
#include "backend/ZorvNotification.h"
#include "core/device/Platform.h"
#include "engine/scene/Loop.h"
#include "match/MatchHost.h"
#include "match/host/MatchAnalytics.h"
#include "platform/analytics/AppsFlyerManager.h"
#include "platform/analytics/FirebaseManager.h"
#include "platform/analytics/FirebaseRemoteConfigManager.h"
#include "platform/analytics/ZorvAnalytics.h"
#include "platform/lighting/GameSenseManager.h"
#include "platform/links/PlatformContent.h"
#include "platform/links/ZorvFacebook.h"
#include "platform/links/ZorvSocial.h"
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "platform/notices/NotificationManager.h"
#include "platform/presence/ServicePresence.h"
#include "platform/presence/SteamLobbies.h"
#include "platform/services/DiscordSocial.h"
#include "platform/services/SteamSocial.h"

void HandInPlatformModules()
{
    Zorv::HandIn(Zorv::Place::Social, Zorv::Social());
    Zorv::HandIn(Zorv::Place::Analytics, Zorv::Analytics());
    Telemetry::Set(&Zorv::Analytics());
    MatchHost::Set(static_cast<MatchAnalytics*>(&Zorv::Analytics()));
    // The function is handed over, not its result, so the token can be asked for when it is
    // needed.
    ZorvNotification::pushToken = FirebaseCloudMessagingManager::PushToken;
    // Static because DataHost is given its address, which must stay valid after this function
    // returns.
    static PlatformContent content;
    DataHost::Set(&content);
}

void StartPlatformServices()
{
    if (Platform::isSteam()) {
        // Steam's language is only a first choice: it is taken if nobody is signed in and no
        // language has been set.
        SteamSocial::Get().Init([](bool success) {
            eLanguage language;
            if (success && !Zorv::IsLoggedIn() && !Settings::HasLanguageSet() &&
                SteamSocial::Get().GetLanguage(language))
                Zorv::SetLanguage(language);
        });
        DiscordSocial::Get().Init({});
        static ServicePresence presence;
        PresenceHost::Set(&presence);
        SteamLobbies::Listen();
        Loop::Join(Phase::Steps, [] {
            if (DiscordSocial::Get().IsInitialized()) DiscordSocial::Get().OnUpdate();
        });
    }
    if (Platform::SupportsFacebook()) Zorv::Social().Facebook().Prepare();
    if (Platform::SupportsFirebase() && Zorv::IsLoggedIn()) {
        // The first fetch below goes through FirebaseManager::Init as well. While Firebase is
        // still starting it queues behind this callback, so CheckEnabled runs before that fetch.
        FirebaseManager::Init([](bool) { Zorv::Analytics().CheckEnabled(); });
        FirebaseRemoteConfigManager::CheckFirebaseConfig();
    }
    NotificationManager::Instance().Initialize();
    GameSenseManager::Init();
}

void EndPlatformServices()
{
    FirebaseManager::Dispose();
    AppsFlyerManager::Dispose();
}
