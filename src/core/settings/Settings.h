#pragma once
#include "core/settings/CachedPrefs.h"
#include "core/settings/GameEnums.h"
#include "engine/base/DateTime.h"

// The preferences that have a name. Each reads as its default until something was stored; keys and defaults are part of
// the stored format, misspelt ones too.
class Settings {
public:
    static constexpr int lowestRankFilter = 0, highestRankFilter = 5; // they set no bound

    static void Init();  // start-up: texts are shown in the stored language from here on
    static void Reset(); // forgets every preference

    static std::string deviceID(); // of this installation, made at the first question
    static std::string ResetDeviceID();
    static std::string ip(); // in capitals; games of the same address are local
    static void SetIp(std::string_view value);
    static bool PhaseIndicator(); // announce each phase; as confirmEndPhase until the player has chosen
    static void SetPhaseIndicator(bool value);
    static bool AIAdvisor();
    static void SetAIAdvisor(bool value);
    static float UIScale(); // of labels and pieces on the map, 0 to 1
    static void SetUIScale(float value);
    static bool canSendSupportCall(); // an hour after one was refused for being one too many
    static void Vibrate();            // it is the player's turn

    // The match that can go on.
    static bool hasOfflineGameSaved();
    static bool IsLastOnlineGameValid();                    // for a day
    static void StoreLastOnlineGame(std::string_view room); // while a match runs in it
    static void ClearLastOnlineGame();
    static void ResetUserProgress(); // also the options of the last match
    static std::string GenerateGameID();

// One preference: its type, how it is read and set, its key and its default.
// clang-format off
#define PREFERENCE(type, name, SetName, key, otherwise) \
    static type name() { return Load<type>(key, otherwise); } \
    static void SetName(const type& value) { Store(key, value); }
    // clang-format on

    PREFERENCE(eLanguage, Language, SetLanguage, "language", eLanguage::en);      // of the interface
    PREFERENCE(bool, HasLanguageSet, SetHasLanguageSet, "hasLanguageSet", false); // the player has chosen one
    PREFERENCE(std::string, HardwareID, SetHardwareID, "HardwareID", "");         // as last seen

    // The account, as the backend last sent it.
    PREFERENCE(std::string, session, SetSession, "session", "");
    PREFERENCE(int64_t, userID, SetUserID, "userID", -1); // -1 without an account
    PREFERENCE(std::string, userRef, SetUserRef, "userRef", "");
    PREFERENCE(std::string, name, SetName, "name", "Player");
    PREFERENCE(std::string, country, SetCountry, "country", "");
    PREFERENCE(int, age, SetAge, "age", 0); // 10, 13, 16 or 22 for a group of the age gate
    PREFERENCE(std::string, facebookID, SetFacebookID, "facebookID", "");
    PREFERENCE(std::string, facebookCloudID, SetFacebookCloudID, "facebookCloudID", "");
    PREFERENCE(std::string, googlePlayID, SetGooglePlayID, "googlePlayID", "");
    PREFERENCE(std::string, gamecenterID, SetGamecenterID, "gamecenterID", "");
    PREFERENCE(std::string, steamID, SetSteamID, "steamID", "");
    PREFERENCE(std::string, AppleID, SetAppleID, "AppleID", "");
    PREFERENCE(float, rank, SetRank, "rank", 0); // the rating
    PREFERENCE(int, leaderboardPos, SetLeaderboardPos, "leaderboardPos", 0);
    PREFERENCE(int, skill, SetSkill, "skill", 0); // for the properties of rooms

    // Play and display.
    PREFERENCE(bool, confirmEndPhase, SetConfirmEndPhase, "confirmEndPhase", true); // ask before a phase ends early
    // Short notices during turns.
    PREFERENCE(bool, TurnInfoNotifications, SetTurnInfoNotifications, "turnInfoNotification", true);
    PREFERENCE(bool, turnVibration, SetTurnVibration, "turnVibration", true);
    PREFERENCE(bool, territoryNames, SetTerritoryNames, "territoryNames", true);       // on the map
    PREFERENCE(bool, CameraAnimations, SetCameraAnimations, "cameraAnimations", true); // during battles
    // 30 frames a second, no waves.
    PREFERENCE(bool, BatterySavingMode, SetBatterySavingMode, "batterySavingMode", false);
    PREFERENCE(ColorblindMode, colorblindMode, SetColorblindMode, "colorblindMode", ColorblindMode::None);
    PREFERENCE(bool, showVerified, SetShowVerified, "showVerified", true);  // others see the verified badge
    PREFERENCE(float, CCInsetAmount, SetCCInsetAmount, "CCInsetAmount", 0); // screen inset of TVs

    // Contact and privacy.
    PREFERENCE(bool, pushNotifications, SetPushNotifications, "pushNotifications", false);
    // Mark friends' games in this network as local.
    PREFERENCE(bool, discoverGames, SetDiscoverGames, "discoverGames", false);
    PREFERENCE(GameRequestSettingType, gameRequests, SetGameRequests, "gameRequests", GameRequestSettingType::Off);
    PREFERENCE(FriendRequestSettingType, friendRequests, SetFriendRequests, "friendRequests",
               FriendRequestSettingType::Off);
    PREFERENCE(bool, PersonalizedAds, SetPersonalizedAds, "personalizedAds", true);
    // The answer to "rate us"
    PREFERENCE(ReviewStateType, reviewState, SetReviewState, "reviewState", ReviewStateType::NotReviewed);
    PREFERENCE(int, chatUsageCount, SetChatUsageCount, "chatUsageCount", 0);

    // Rules and news from the backend.
    PREFERENCE(bool, canPlayStrangers, SetCanPlayStrangers, "canPlayStrangers", true);
    // Still to play.
    PREFERENCE(int, gamesRequiredForStrangers, SetGamesRequiredForStrangers, "gamesRequiredForStrangers", 3);
    // Matches completed before ads begin.
    PREFERENCE(int, adFrequencyGames, SetAdFrequencyGames, "adFrequencyGames", 10);
    PREFERENCE(int, adInterstitialCooldown, SetAdInterstitialCooldown, "adCooldown", 60);                  // seconds
    PREFERENCE(DateTime, lastAdRewardTime, SetLastAdRewardTime, "lastAdRewardTime", {});                   // UTC
    PREFERENCE(DateTime, lastAdInterstitialTime, SetLastAdInterstitialTime, "lastAdInterstitialTime", {}); // UTC
    PREFERENCE(bool, isMaintenanceMode, SetIsMaintenanceMode, "isMaintenance", false);
    PREFERENCE(int64_t, maintenanceStarts, SetMaintenanceStarts, "maintenanceStarts", 0);       // in seconds; -1: none
    PREFERENCE(int64_t, maintenanceDuration, SetMaintenanceDuration, "maintenanceDuration", 0); // -1: unknown
    PREFERENCE(bool, showedMaintenanceModeAlert, SetShowedMaintenanceModeAlert, "showedMaintenanceModeAlert", false);
    PREFERENCE(int, newsUnreadCount, SetNewsUnreadCount, "newsUnreadCount", 0);
    PREFERENCE(bool, newsHasCritical, SetNewsHasCritical, "newsHasCritical", false);
    // Critical news wait for that.
    PREFERENCE(bool, newsHasPlayedGame, SetNewsHasPlayedGame, "newsHasPlayedGame", false);
    PREFERENCE(DateTime, newsLastPopupTime, SetNewsLastPopupTime, "newsLastPopupTime", {});
    // UTC.
    PREFERENCE(DateTime, lastSupportCallExceededDate, SetLastSupportCallExceededDate, "lastSupportCallExceededDate",
               {});

    // Messages that are shown once, and counters of tips.
    PREFERENCE(bool, HasSeenNewAgeGate, SetHasSeenNewAgeGate, "hasSeenNewAgeGate2", false);
    PREFERENCE(bool, hasSeenIntro, SetHasSeenIntro, "hasSeenIntro", false);
    PREFERENCE(bool, hasCompletedTutorial, SetHasCompletedTutorial, "hasCompletedTutorial", false);
    PREFERENCE(std::string, tutorialSteps, SetTutorialSteps, "tutorialSteps", ""); // that have been seen
    PREFERENCE(bool, hasSeenPublicChatHelp, SetHasSeenPublicChatHelp, "hasSeenPublicChatHelp", false);
    PREFERENCE(bool, hasSeenPrivateChatHelp, SetHasSeenPrivateChatHelp, "hasSeenPrivateChatHelp", false);
    PREFERENCE(bool, hasSeenSettingsScrolling, SetHasSeenSettingsScrolling, "hasSeenSettingsScrolling", false);
    PREFERENCE(bool, hasSeenCastMessage, SetHasSeenCastMessage, "castMessage", false);
    PREFERENCE(bool, hasSeenTryOfflineFirstMessage, SetHasSeenTryOfflineFirstMessage, "tryOfflineFirst", false);
    PREFERENCE(bool, hasSeenZombieApocalypseHint, SetHasSeenZombieApocalypseHint, "hasSeenZombieApocalypseHint", false);
    PREFERENCE(bool, hasSeenLocalDiscoveryMessage, SetHasSeenLocalDiscoveryMessage, "discoveryMessage", false);
    PREFERENCE(bool, hasSeenStrangersModeMessage, SetHasSeenStrangersModeMessage, "hasSeenStrangersModeMessage", false);
    PREFERENCE(bool, hasSeenhomeCanAddNameTip, SetHasSeenhomeCanAddNameTip, "hasSeenhomeCanAddNameTip", false);
    PREFERENCE(bool, hasSeenCreateAccountTip, SetHasSeenCreateAccountTip, "hasSeenCreateAccountTip", false);
    PREFERENCE(bool, hasSeenTvOSDiceTip, SetHasSeenTvOSDiceTip, "hasSeenTvOSDiceTip", false);
    PREFERENCE(int, homeProfileTipCounter, SetHomeProfileTipCounter, "homeProfileTipCounter", 0);
    PREFERENCE(int, mapScrollingTipCounter, SetMapScrollingTipCounter, "mapSelectEnteredCount", 0);
    PREFERENCE(int, profileScrollingTipCounter, SetProfileScrollingTipCounter, "profileScrollingTipCounter", 0);
    PREFERENCE(int, settingsScrollingTipCounter, SetSettingsScrollingTipCounter, "setingsScrollingTipCounter", 0);
    PREFERENCE(int, diceArrowTipCounter, SetDiceArrowTipCounter, "diceArrowTipCounter", 0);

    // This run and the last.
    PREFERENCE(bool, appRunning, SetAppRunning, "appRunning", false); // still true at a start after a crash
    PREFERENCE(bool, hasAppCrashedEver, SetHasAppCrashedEver, "hasAppCrashedEver", false);
    // Remote calls of this room that were executed.
    PREFERENCE(std::vector<std::string>, rpcBuffer, SetRpcBuffer, "rpcBuffer", {});

    // The filters of the browser of online games.
    PREFERENCE(FilterSetup, filterSetup, SetFilterSetup, "filterSetup", FilterSetup::All);
    PREFERENCE(FilterGameMode, filterGameMode, SetFilterGameMode, "filterGameMode", FilterGameMode::All);
    PREFERENCE(FilterCardBonus, filterCardBonus, SetFilterCardBonus, "filterCardBonus", FilterCardBonus::All);
    PREFERENCE(FilterMap, filterMap, SetFilterMap, "filterMap", FilterMap::All);
    PREFERENCE(std::string, filterMapPack, SetFilterMapPack, "filterMapPack", "");
    PREFERENCE(FilterDifficulty, filterDifficulty, SetFilterDifficulty, "filterDifficulty", FilterDifficulty::All);
    PREFERENCE(FilterTurnTimer, filterTurnTime, SetFilterTurnTime, "filterTurnTime", FilterTurnTimer::All);
    PREFERENCE(::FilterMaxTroops, FilterMaxTroops, SetFilterMaxTroops, "FilterMaxTroops", ::FilterMaxTroops::All);
    PREFERENCE(FilterFogOfWar, filterFogOfWar, SetFilterFogOfWar, "filterFogOfWar", FilterFogOfWar::All);
    PREFERENCE(FilterBlockers, filterBlockers, SetFilterBlockers, "filterBlockers", FilterBlockers::All);
    PREFERENCE(int, filterMinimumRank, SetFilterMinimumRank, "filterMinimumRank", lowestRankFilter);
    PREFERENCE(int, filterMaximumRank, SetFilterMaximumRank, "filterMaximumRank", highestRankFilter);
    PREFERENCE(FilterAlliance, filterAlliance, SetFilterAlliance, "filterAlliance", FilterAlliance::All);
    PREFERENCE(FilterRanked, filterRanked, SetFilterRanked, "filterRanked", FilterRanked::All);
    PREFERENCE(FilterDiceRolls, filterDiceRolls, SetFilterDiceRolls, "filterDiceRolls", FilterDiceRolls::All);
    PREFERENCE(FilterPortals, filterPortals, SetFilterPortals, "filterPortals", FilterPortals::All);

    // The options of the match that was set up last. The match copies them from and to its own.
    PREFERENCE(eGameMode, GameMode, SetGameMode, "gameMode", eGameMode::WorldDomination);
    PREFERENCE(eAIDifficulty, AIDifficulty, SetAIDifficulty, "botDifficulty", eAIDifficulty::medium);
    PREFERENCE(bool, IsAutoSetup, SetIsAutoSetup, "isAutoSetup", true);
    PREFERENCE(bool, IsFortifyOnce, SetIsFortifyOnce, "isFortifyOnce", true);
    PREFERENCE(bool, IsFixedCardValues, SetIsFixedCardValues, "isFixedCardValues", true);
    PREFERENCE(bool, IsFogOfWar, SetIsFogOfWar, "isFogOfWar", false);
    PREFERENCE(bool, IsBlockers, SetIsBlockers, "isBlockers", false);
    PREFERENCE(bool, IsAlliance, SetIsAlliance, "isAlliance", true);
    PREFERENCE(bool, IsRanked, SetIsRanked, "isRanked", true);
    PREFERENCE(int, MinimumRank, SetMinimumRank, "minimumRank", lowestRankFilter);
    PREFERENCE(int, MaximumRank, SetMaximumRank, "maximumRank", highestRankFilter);
    PREFERENCE(eDiceRoll, DiceRolls, SetDiceRolls, "diceRolls", eDiceRoll::BalancedBlitz);
    PREFERENCE(eMaxTroops, MaxTroops, SetMaxTroops, "MaxTroops", eMaxTroops::Unlimited);
    PREFERENCE(ePortals, Portals, SetPortals, "Portals", ePortals::Off);
    static eTurnTime OnlineTurnTime();
    static void SetOnlineTurnTime(eTurnTime value); // never unlimited
    static eTurnTime FriendsTurnTime();
    static void SetFriendsTurnTime(eTurnTime value); // never unlimited
    PREFERENCE(eTurnTime, PassAndPlayTurnTime, SetPassAndPlayTurnTime, "passAndPlayTurnTime", eTurnTime::Unlimited);

    // The match that can go on.
    // Read it through Config.
    PREFERENCE(eGameSetupType, setupGameType, SetSetupGameType, "setupGameType", eGameSetupType::localSingle);
    PREFERENCE(bool, gameInProgress, SetGameInProgress, "gameInProgress", false);
    PREFERENCE(std::string, offlineGameSaveState, SetOfflineGameSaveState, "offlineGameSaveState", "");
    PREFERENCE(std::string, lastOnlineGameId, SetLastOnlineGameId, "lastOnlineGameId", ""); // its room
    // UTC.
    PREFERENCE(DateTime, lastOnlineGameTimeActive, SetLastOnlineGameTimeActive, "lastOnlineGameTimeActive", {});
    PREFERENCE(eGameSetupType, lastOnlineGameSetupType, SetLastOnlineGameSetupType, "lastOnlineGameSetupType",
               eGameSetupType::friendsJoin);
    PREFERENCE(int, lastGamePlayed, SetLastGamePlayed, "lastGamePlayed", 0); // number of the custom game chosen last
#undef PREFERENCE

private:
    template <class T> static T Load(std::string_view key, const T& otherwise)
    {
        if constexpr (std::is_same_v<T, DateTime>)
            return DateTime(CachedPrefs::Get(key, otherwise.Ticks()));
        else
            return CachedPrefs::Get(key, otherwise);
    }
    template <class T> static void Store(std::string_view key, const T& value)
    {
        if constexpr (std::is_same_v<T, DateTime>)
            CachedPrefs::Set(key, value.Ticks());
        else
            CachedPrefs::Set(key, value);
    }
};
