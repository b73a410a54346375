/*
 * Builds the text of a support report: one indented JSON object with an application part and a
 * user part. Application gathers facts about the machine, the window and the program, partly from
 * Linux's own files through Told and ToldNumber. These give an empty text or 0 for what isn't
 * there, so a missing file doesn't stop the report. User passes settings and what the hub knows of
 * the player through ToReport, which picks the JSON form by type. Nothing is kept between calls,
 * so each report reads the values anew.
 */
#include "backend/SupportReport.h"
#include "backend/Zorv.h"
#include "backend/account/ZorvUser.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "data/DTranslation.h"
#include "engine/base/Clock.h"
#include "engine/base/Culture.h"
#include "engine/base/DataFolder.h"
#include "engine/base/Device.h"
#include "engine/base/NumberText.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Window.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Resources.h"
#include "match/state/GameState.h"
#include <algorithm>
#include <filesystem>
#include <fmt/format.h>
#include <fstream>
#include <sys/utsname.h>
#include <thread>

namespace {
// Enumerations go by name, dates as texts.
template <class T> Json ToReport(const T& value)
{
    // Only the branch that fits T is compiled, so the last one has to work just for types that
    // turn into Json by themselves. Other types need a branch of their own before it.
    if constexpr (std::is_enum_v<T>)
        return EnumUtil::ToString(value);
    else if constexpr (std::is_same_v<T, DateTime>)
        return Culture::Date(value, "yyyy-MM-dd HH:mm:ss");
    else if constexpr (std::is_same_v<T, std::vector<std::string>>)
        return Json::List(value.begin(), value.end());
    else
        return value;
}

// What the system says in its files: the first line, or what follows the key in the line that begins with it.
std::string Told(const std::string& file, std::string_view key = {})
{
    std::ifstream stream(file);
    // Every line begins with the empty default key, so without a key the first line is taken. With
    // one, the search ends at the first match.
    for (std::string line; std::getline(stream, line);)
        if (line.starts_with(key)) {
            // Skips the key and what parts it from its value. In PRETTY_NAME="Some Linux" the key
            // has 11 characters, the = and the quote are passed over, and start is 13.
            const std::size_t start = line.find_first_not_of(" \t:=\"", key.size());
            // Cuts the closing quote and trailing spaces. In that example the quote at 23 is left
            // out: end is 22, and 22 - 13 + 1 gives the 10 characters of the value.
            const std::size_t end = line.find_last_not_of(" \"");
            // start is npos when nothing but separators follows the key. Otherwise the character
            // at start is neither space nor quote, so end can't lie before it and the length is at
            // least 1.
            return start == line.npos ? "" : line.substr(start, end - start + 1);
        }
    return {};
}

int64_t ToldNumber(const std::string& file)
{
    // Anything that doesn't read as a whole number, such as the empty text of a missing file,
    // counts as 0.
    return NumberText::ReadInteger(Told(file)).value_or(0);
}

int FrameRate()
{
    const int ofDisplay = Window::IsOpen() ? Window::CurrentDisplayMode().rate : 0;
    // Battery saving wins over the display: a display with a rate of 144 gives 30 with it and 144
    // without. With no window or no known rate it is 60.
    return Settings::BatterySavingMode() ? 30 : ofDisplay > 0 ? ofDisplay : 60;
}

// What only other platforms have is empty or 0.
Json Application()
{
    // Zeroed first, so its names are empty texts if uname fails.
    utsname system{};
    uname(&system);
    // Read once, so width, height, orientation and safeArea in the report agree with each other.
    const glm::ivec2 size = Window::Size();
    const Window::Mode mode = Window::CurrentMode();
    const Graphics::Card card = Graphics::TheCard();
    // Where this folder is missing, the level below becomes 0 and the status empty.
    const std::string battery = "/sys/class/power_supply/BAT0/";
    // Given an error code, the filesystem calls don't throw on system errors: a path that can't be
    // found comes out empty, and a failing exists gives false.
    std::error_code unknown;
    // Units change on the way. Video memory comes in bytes and goes out in MiB, so 8589934592 >>
    // 20 gives 8192. The processor's top frequency comes in kHz and goes out in MHz, so 4200000 /
    // 1000 gives 4200. A battery capacity of 87 percent becomes 0.87, since the cast to double
    // comes before the division. The processor count can be 0 if the library can't tell. A square
    // window counts as Landscape, as Portrait needs a width below the height.
    return Json::Object{
        {"version", GameState::appVersion},
        {"companyName", "Qel"},
        {"identifier", "zorv"},
        {"installerName", ""},
        {"platform", EnumUtil::ToString(Platform::OS())},
        {"productName", "Zorv"},
        {"systemLanguage", EnumUtil::ToString(DTranslation::GetSystemLanguage())},
        {"persistentDataPath", DataFolder::Path()},
        {"dataPath", Resources::Root()},
        {"isFocused", LifeCycle::IsFocused()},
        {"internetReachability", Device::IsOnline() ? "Reachable" : "NotReachable"},
        {"buildGUID", ""},
        {"absoluteURL", ""},
        {"temporaryCachePath", std::filesystem::temp_directory_path(unknown).string()},
        {"sandboxType", std::filesystem::exists("/.flatpak-info", unknown) ? "Flatpak" : "None"},
        {"runInBackground", true},
        {"backgroundLoadingPriority", "Normal"},
        {"targetFrameRate", FrameRate()},
        {"vSyncCount", Settings::BatterySavingMode() ? 0 : 1},
        {"deviceModel", Device::Model()},
        {"deviceName", std::string(system.nodename)},
        {"deviceType", "Desktop"},
        {"graphicsDeviceName", card.name},
        {"graphicsDeviceType", "OpenGLCore"},
        {"graphicsDeviceVendor", card.vendor},
        {"graphicsMemorySize", ToldNumber("/sys/class/drm/card0/device/mem_info_vram_total") >> 20},
        {"graphicsMultiThreaded", false},
        {"graphicsShaderLevel", 33},
        {"maxTextureSize", card.largestTexture},
        {"operatingSystem", Told("/etc/os-release", "PRETTY_NAME")},
        {"operatingSystemFamily", std::string(system.sysname)},
        {"processorCount", int(std::thread::hardware_concurrency())},
        {"processorFrequency", ToldNumber("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") / 1000},
        {"processorType", Told("/proc/cpuinfo", "model name")},
        {"batteryLevel", double(ToldNumber(battery + "capacity")) / 100},
        {"batteryStatus", Told(battery + "status")},
        {"CurrentDirectory", std::filesystem::current_path(unknown).string()},
        {"MachineName", std::string(system.nodename)},
        {"OSVersion", fmt::format("{} {}", system.release, system.version)},
        {"TickCount", int64_t(Clock::Ticks())},
        {"realtimeSinceStartup", Clock::Real()},
        {"Now", ToReport(NetworkTime::Now())},
        {"LocalNow", ToReport(NetworkTime::LocalNow())},
        {"isDevelopment", Platform::isDevelopment()},
        {"isEditor", Platform::isEditor()},
        {"dpi", Window::Density()},
        {"width", size.x},
        {"height", size.y},
        {"orientation", size.x < size.y ? "Portrait" : "Landscape"},
        {"safeArea", fmt::format("(x:0, y:0, width:{}, height:{})", size.x, size.y)},
        {"sleepTimeout", -1}, // never, while the game runs
        {"fullScreen", mode == Window::Mode::FullScreen || mode == Window::Mode::Borderless},
    };
}

Json User()
{
    Json report;
    // Generic, so each value keeps its own type up to ToReport: an enumeration arrives there as
    // such and leaves as its name, not as a number.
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
    // Reads the same setting as "name" above. The next two are worked out from other settings in
    // the report: IsAdult is true for an age of 16 and also for 0, but false for 15, and
    // IsLoggedIn is true for a userID above 0.
    add("DisplayName", Zorv::DisplayName());
    add("IsAdult", Zorv::IsAdult());
    add("IsLoggedIn", Zorv::IsLoggedIn());
    add("LastOfferCount", Zorv::LastOfferCount());
    add("LastOfferRemind", Zorv::LastOfferRemind());
    // A plain int64_t, so it stays a number here; only a DateTime is formatted as a date.
    add("LastOfferTimeStarted", Zorv::LastOfferTimeStarted());
    add("NewUser", Zorv::NewUser());
    add("WonLastGame", Zorv::WonLastGame());
    // The hub builds its modules on first use, so there is a user module to ask even before
    // InitializeModules.
    add("BanType", Zorv::User().Ban().Type());
    return report;
}
} // namespace

std::string SupportReport::Write()
{
    return Json(Json::Object{{"application", Application()}, {"user", User()}}).Write(Json::Style::Indented);
}
