/*
 * Holds the preferences that need more than a plain read and write: values made at first use,
 * fallbacks to an older key, limits, and side effects such as telemetry or a change of language.
 * Everything goes through CachedPrefs under text keys, and deleting a key brings its default back.
 * The online match to return to is spread over three preferences, which are stored together and
 * judged by room id and age.
 */
#include "core/settings/Settings.h"
#include "core/device/FlashWindow.h"
#include "core/device/NetworkTime.h"
#include "core/device/Platform.h"
#include "core/device/PluginDeviceID.h"
#include "core/device/Telemetry.h"
#include "core/settings/Config.h"
#include "core/settings/CurrentLanguage.h"
#include "core/values/StringUtil.h"
#include "engine/base/Device.h"
#include "engine/base/Maths.h"
#include "engine/base/SecureRandom.h"
#include "engine/scene/LifeCycle.h"
#include <array>

namespace {
constexpr double hour = 3600, day = 86400;

// Matches with people elsewhere are never remembered without a time limit.
eTurnTime Limited(eTurnTime value)
{
    return value == eTurnTime::Unlimited ? eTurnTime::Seconds120 : value;
}
} // namespace

void Settings::Init()
{
    currentLanguage = Language();
}

void Settings::Reset()
{
    CachedPrefs::DeleteAll();
    // Without this, currentLanguage would keep the former language although the preference is
    // gone.
    Init();
}

std::string Settings::deviceID()
{
    std::string id = CachedPrefs::Get("deviceID", "");
    // The new id is stored at once, so later calls return the same one. An id that comes back
    // empty is asked for again next time.
    if (id.empty()) CachedPrefs::Set("deviceID", id = PluginDeviceID::DeviceID());
    return id;
}

std::string Settings::ResetDeviceID()
{
    CachedPrefs::Delete("deviceID");
    return deviceID();
}

std::string Settings::ip()
{
    // Capitals are made on reading, so the stored text may have either case. Compare addresses
    // through this method and not through the key.
    return StringUtil::ToUpper(CachedPrefs::Get("ip", ""));
}

void Settings::SetIp(std::string_view value)
{
    CachedPrefs::Set("ip", value);
}

bool Settings::PhaseIndicator()
{
    // Players who had only the older option keep its value.
    bool otherwise = CachedPrefs::Has("PhaseIndicator") || !CachedPrefs::Has("confirmEndPhase") || confirmEndPhase();
    // The fallback counts only while "PhaseIndicator" isn't stored. It is false in one case:
    // "confirmEndPhase" is stored as false. With neither key stored it is true.
    return CachedPrefs::Get("PhaseIndicator", otherwise);
}

void Settings::SetPhaseIndicator(bool value)
{
    CachedPrefs::Set("PhaseIndicator", value);
}

bool Settings::AIAdvisor()
{
    return CachedPrefs::Get("aiAdvisor", true);
}

void Settings::SetAIAdvisor(bool value)
{
    // This has to come before the write, because AIAdvisor() must still read the old value.
    // Switching off twice sends one event.
    if (!value && AIAdvisor()) Telemetry::Get().SendEvent("AIAdvisorDisabled");
    CachedPrefs::Set("aiAdvisor", value);
}

float Settings::UIScale()
{
    // The range is kept on reading, while the setter stores what it gets: a stored 1.4 reads as 1.
    return Maths::Clamp(CachedPrefs::Get("uiScale", Platform::isStandalone() ? 0.5f : 0.75f), 0, 1);
}

void Settings::SetUIScale(float value)
{
    CachedPrefs::Set("uiScale", value);
}

bool Settings::canSendSupportCall()
{
    // The hour must be exceeded: after a refusal at 14:00:00, 15:00:00 sharp still gives false.
    return NetworkTime::UtcNow() > lastSupportCallExceededDate() + TimeSpan::FromSeconds(hour);
}

void Settings::Vibrate()
{
    // Flashing doesn't depend on turnVibration; that preference governs only the vibration below.
    if (Platform::isWin() && !LifeCycle::IsFocused()) FlashWindow::FlashUntilFocused();
    if (!Platform::isEditor() && turnVibration()) Device::Vibrate();
}

eTurnTime Settings::OnlineTurnTime()
{
    return CachedPrefs::Get("turnTime", eTurnTime::Seconds120);
}

void Settings::SetOnlineTurnTime(eTurnTime value)
{
    // The limit works on writing: Unlimited is stored as Seconds120, Minutes5 as it is.
    CachedPrefs::Set("turnTime", Limited(value));
}

eTurnTime Settings::FriendsTurnTime()
{
    return CachedPrefs::Get("friendsTurnTime", eTurnTime::Seconds120);
}

void Settings::SetFriendsTurnTime(eTurnTime value)
{
    CachedPrefs::Set("friendsTurnTime", Limited(value));
}

bool Settings::hasOfflineGameSaved()
{
    return CachedPrefs::Has("offlineGameSaveState") && !offlineGameSaveState().empty();
}

bool Settings::IsLastOnlineGameValid()
{
    if (lastOnlineGameId().empty()) return false;
    return (NetworkTime::UtcNow() - lastOnlineGameTimeActive()).TotalSeconds() < day;
}

void Settings::StoreLastOnlineGame(std::string_view room)
{
    SetLastOnlineGameId(std::string(room));
    SetLastOnlineGameTimeActive(NetworkTime::UtcNow());
    SetLastOnlineGameSetupType(Config::setupGameType());
}

void Settings::ClearLastOnlineGame()
{
    SetLastOnlineGameTimeActive({});
    // The setup type stays stored. The empty id alone is enough for IsLastOnlineGameValid to say
    // no.
    SetLastOnlineGameId("");
}

void Settings::ResetUserProgress()
{
    // These are stored keys and not method names: AIDifficulty is kept under "botDifficulty". A
    // new preference that belongs to one player has to be added with its exact key, or the next
    // player inherits it. Language, session, userID and deviceID are not in the list and survive.
    for (std::string_view key :
         {"tryOfflineFirst", "discoveryMessage", "storeItemsCount", "offlineGameSaveState", "gameInProgress",
          "gamesStarted", "wins", "losses", "lastMapPlayed", "isAutoSetup", "isFogOfWar", "isBlockers", "isFortifyOnce",
          "isFixedCardValues", "botDifficulty", "turnTime", "gameMode", "minimumRank", "maximumRank", "isAlliance",
          "isRanked", "diceRolls", "Portals", "MaxTroops", "showVerified", "OffensiveNames", "AdvancedMapPackTexture",
          // What the account brings back
          "userRef", "country", "confirmEndPhase", "territoryNames", "cameraAnimations", "colorblindMode",
          "colorblindIntensity", "newsUnreadCount", "newsHasCritical",
          // What only this player was asked and has chosen
          "lastOnlineGameId", "lastOnlineGameTimeActive", "lastReviewGamesPlayed", "seenInitialReviewPopup",
          "postPurchasePopupNeeded", "filterSetup", "filterGameMode", "filterCardBonus", "filterMap", "filterMapPack",
          "filterDifficulty", "filterTurnTime", "FilterMaxTroops", "filterFogOfWar", "filterBlockers",
          "filterMinimumRank", "filterMaximumRank", "filterAlliance", "filterRanked", "filterDiceRolls",
          "filterPortals"})
        CachedPrefs::Delete(key);
}

std::string Settings::GenerateGameID()
{
    std::array<uint8_t, 11> random;
    SecureRandom::Fill(random);
    std::string id = deviceID() + "_";
    // The remainder picks one of 36 characters: byte 40 gives index 4, an "e". The id thus ends in
    // an underscore and 11 characters.
    for (uint8_t byte : random) id += "abcdefghijklmnopqrstuvwxyz0123456789"[byte % 36];
    return id;
}
