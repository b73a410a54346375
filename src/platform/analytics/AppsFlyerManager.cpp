/*
 * Runs the AppsFlyer kit only while the present player qualifies. Init may be called repeatedly:
 * until Dispose it starts the kit once, and after that it only stops or resumes it.
 */
#include "platform/analytics/AppsFlyerManager.h"
#include "backend/Zorv.h"
#include "core/device/Platform.h"
#include "core/settings/Config.h"
#include "engine/base/Log.h"
#include "platform/notices/FirebaseCloudMessagingManager.h"
#include "platform/services/AppsFlyer.h"
#include <fmt/format.h>

void AppsFlyerManager::Init()
{
    AppsFlyer& kit = AppsFlyer::Get();
    _isAvailable = Platform::SupportsAppsFlyer() && Zorv::IsLoggedIn() && Zorv::Age() > 15;
    // _isInitialized keeps its value here, so the next player who qualifies resumes a started kit
    // instead of starting it twice.
    if (!_isAvailable) return kit.SetStopped(true);
    if (std::exchange(_isInitialized, true))
        kit.SetStopped(false);
    else
        kit.Start(Config::appsFlyerDevKey(), Config::appsFlyerAppID(),
                  [](std::string_view name, const std::string& text) { Log::Info(fmt::format("{}: {}", name, text)); });
    kit.SetDebug(Platform::isDevelopment());
    // Set on each pass, since another player may have signed in.
    kit.SetCustomerUserId(std::to_string(Zorv::UserID()));
    kit.SetUninstallToken(FirebaseCloudMessagingManager::PushToken());
}

void AppsFlyerManager::SendEvent(std::string_view eventName, const std::map<std::string, std::string>& parameters)
{
    if (_isAvailable) AppsFlyer::Get().SendEvent(std::string(eventName), parameters);
}

void AppsFlyerManager::Dispose()
{
    if (_isInitialized) AppsFlyer::Get().SetStopped(true);
    _isInitialized = _isAvailable = false;
}
