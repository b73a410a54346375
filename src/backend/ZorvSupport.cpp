#include "backend/ZorvSupport.h"
#include "backend/Zorv.h"
#include "backend/ZorvUser.h"
#include "core/NetworkTime.h"
#include "core/Platform.h"
#include "core/ZorvErrorCode.h"
#include "data/GameData.h"
#include "engine/base/Clock.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Device.h"
#include "engine/drawing/Window.h"
#include "match/GameState.h"
#include <filesystem>
#include <fmt/format.h>
#include <sys/utsname.h>
#include <thread>

namespace {
// Enumerations go by name, dates as texts.
template <class T> Json ToReport(const T& value)
{
    if constexpr (std::is_enum_v<T>)
        return EnumUtil::ToString(value);
    else if constexpr (std::is_same_v<T, DateTime>)
        return value.UnixSeconds();
    else if constexpr (std::is_same_v<T, std::vector<std::string>>)
        return Json::List(value.begin(), value.end());
    else
        return value;
}

Json Application()
{
    utsname system{};
    uname(&system);
    const glm::ivec2 size = Window::Size();
    Json report;
    auto add = [&](std::string_view key, Json value) { report[key] = std::move(value); };
    add("version", GameState::AppVersion);
    add("companyName", "Qel");
    add("identifier", "zorv");
    add("installerName", "");
    add("platform", EnumUtil::ToString(Platform::OS()));
    add("productName", "Zorv");
    add("systemLanguage", EnumUtil::ToString(DTranslation::GetSystemLanguage()));
    add("persistentDataPath", DataFolder::Path());
    add("internetReachability", Device::IsOnline());
    add("deviceModel", Device::Model());
    add("operatingSystem", fmt::format("{} {}", system.sysname, system.release));
    add("OSVersion", system.version);
    add("processorCount", int(std::thread::hardware_concurrency()));
    add("processorType", system.machine);
    add("TickCount", int64_t(Clock::Ticks()));
    add("realtimeSinceStartup", Clock::Real());
    add("Now", NetworkTime::Now().UnixSeconds());
    add("LocalNow", NetworkTime::LocalNow().UnixSeconds());
    add("isDevelopment", Platform::isDevelopment());
    add("isEditor", Platform::isEditor());
    add("width", size.x);
    add("height", size.y);
    add("fullScreen", Window::CurrentMode() == Window::Mode::FullScreen);
    return report;
}

Json User()
{
    Json report;
    auto add = [&](std::string_view key, const auto& value) { report[key] = ToReport(value); };
    add("age", Settings::age());
    add("appRunning", Settings::appRunning());
    add("BatterySavingMode", Settings::BatterySavingMode());
    add("AIDifficulty", Settings::AIDifficulty());
    add("canPlayStrangers", Settings::canPlayStrangers());
    add("CCInsetAmount", Settings::CCInsetAmount());
    add("colorblindMode", Settings::colorblindMode());
    add("confirmEndPhase", Settings::confirmEndPhase());
    add("deviceID", Settings::deviceID());
    add("diceArrowTipCounter", Settings::diceArrowTipCounter());
    add("discoverGames", Settings::discoverGames());
    add("facebookID", Settings::facebookID());
    add("filterAlliance", Settings::filterAlliance());
    add("filterBlockers", Settings::filterBlockers());
    add("filterCardBonus", Settings::filterCardBonus());
    add("filterMap", Settings::filterMap());
    add("filterMapPack", Settings::filterMapPack());
    add("filterDifficulty", Settings::filterDifficulty());
    add("filterFogOfWar", Settings::filterFogOfWar());
    add("filterGameMode", Settings::filterGameMode());
    add("filterMaximumRank", Settings::filterMaximumRank());
    add("filterMinimumRank", Settings::filterMinimumRank());
    add("filterRanked", Settings::filterRanked());
    add("filterDiceRolls", Settings::filterDiceRolls());
    add("filterSetup", Settings::filterSetup());
    add("filterTurnTime", Settings::filterTurnTime());
    add("friendRequests", Settings::friendRequests());
    add("gamecenterID", Settings::gamecenterID());
    add("gameInProgress", Settings::gameInProgress());
    add("GameMode", Settings::GameMode());
    add("gameRequests", Settings::gameRequests());
    add("googlePlayID", Settings::googlePlayID());
    add("hasAppCrashedEver", Settings::hasAppCrashedEver());
    add("HasLanguageSet", Settings::HasLanguageSet());
    add("hasOfflineGameSaved", Settings::hasOfflineGameSaved());
    add("hasSeenCastMessage", Settings::hasSeenCastMessage());
    add("hasSeenCreateAccountTip", Settings::hasSeenCreateAccountTip());
    add("hasSeenhomeCanAddNameTip", Settings::hasSeenhomeCanAddNameTip());
    add("hasSeenIntro", Settings::hasSeenIntro());
    add("hasSeenLocalDiscoveryMessage", Settings::hasSeenLocalDiscoveryMessage());
    add("hasSeenStrangersModeMessage", Settings::hasSeenStrangersModeMessage());
    add("hasSeenTryOfflineFirstMessage", Settings::hasSeenTryOfflineFirstMessage());
    add("hasSeenTvOSDiceTip", Settings::hasSeenTvOSDiceTip());
    add("hasSeenZombieApocalypseHint", Settings::hasSeenZombieApocalypseHint());
    add("homeProfileTipCounter", Settings::homeProfileTipCounter());
    add("ip", Settings::ip());
    add("IsAlliance", Settings::IsAlliance());
    add("IsAutoSetup", Settings::IsAutoSetup());
    add("IsBlockers", Settings::IsBlockers());
    add("IsFixedCardValues", Settings::IsFixedCardValues());
    add("IsFogOfWar", Settings::IsFogOfWar());
    add("IsFortifyOnce", Settings::IsFortifyOnce());
    add("IsLastOnlineGameValid", Settings::IsLastOnlineGameValid());
    add("isMaintenanceMode", Settings::isMaintenanceMode());
    add("IsRanked", Settings::IsRanked());
    add("DiceRolls", Settings::DiceRolls());
    add("Language", Settings::Language());
    add("lastGamePlayed", Settings::lastGamePlayed());
    add("lastOnlineGameId", Settings::lastOnlineGameId());
    add("lastOnlineGameSetupType", Settings::lastOnlineGameSetupType());
    add("lastOnlineGameTimeActive", Settings::lastOnlineGameTimeActive());
    add("leaderboardPos", Settings::leaderboardPos());
    add("maintenanceDuration", Settings::maintenanceDuration());
    add("maintenanceStarts", Settings::maintenanceStarts());
    add("mapScrollingTipCounter", Settings::mapScrollingTipCounter());
    add("MaximumRank", Settings::MaximumRank());
    add("MinimumRank", Settings::MinimumRank());
    add("name", Settings::name());
    add("newsHasCritical", Settings::newsHasCritical());
    add("newsHasPlayedGame", Settings::newsHasPlayedGame());
    add("newsUnreadCount", Settings::newsUnreadCount());
    add("offlineGameSaveState", Settings::offlineGameSaveState());
    add("profileScrollingTipCounter", Settings::profileScrollingTipCounter());
    add("pushNotifications", Settings::pushNotifications());
    add("rank", Settings::rank());
    add("settingsScrollingTipCounter", Settings::settingsScrollingTipCounter());
    add("setupGameType", Settings::setupGameType());
    add("showedMaintenanceModeAlert", Settings::showedMaintenanceModeAlert());
    add("skill", Settings::skill());
    add("territoryNames", Settings::territoryNames());
    add("adFrequencyGames", Settings::adFrequencyGames());
    add("adInterstitialCooldown", Settings::adInterstitialCooldown());
    add("OnlineTurnTime", Settings::OnlineTurnTime());
    add("FriendsTurnTime", Settings::FriendsTurnTime());
    add("PassAndPlayTurnTime", Settings::PassAndPlayTurnTime());
    add("turnVibration", Settings::turnVibration());
    add("userID", Settings::userID());
    add("DisplayName", Zorv::DisplayName());
    add("IsAdult", Zorv::IsAdult());
    add("IsLoggedIn", Zorv::IsLoggedIn());
    add("LastOfferCount", Zorv::LastOfferCount());
    add("LastOfferRemind", Zorv::LastOfferRemind());
    add("LastOfferTimeStarted", Zorv::LastOfferTimeStarted());
    add("NewUser", Zorv::NewUser());
    add("WonLastGame", Zorv::WonLastGame());
    static constexpr const char* bans[] = {"None", "Suspension", "Ban"};
    report["BanType"] = bans[int(Zorv::User().Ban().Type())];
    return report;
}
} // namespace

void ZorvSupport::SendSupportCall(const std::string& message, DServerApi::delegateLoaded callback)
{
    const DServerApi& call = *GameData::serverApi().Support();
    if (!Settings::canSendSupportCall()) {
        if (callback) callback(call, CALL_SUPPORT_TOO_MUCH_INFORMATION);
        return;
    }
    const Json report = Json::Object{{"application", Application()}, {"user", User()}};
    call.Call(
        [callback](const DServerApi& item, int error) {
            if (error == CALL_SUPPORT_TOO_MUCH_INFORMATION)
                Settings::SetLastSupportCallExceededDate(NetworkTime::UtcNow());
            if (callback) callback(item, error);
        },
        Json::List{report.Write(Json::Style::Indented), message.empty() ? "<No message provided>" : message,
                   Zorv::DisplayName()});
}
