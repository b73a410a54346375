#pragma once
#include "core/settings/GameEnums.h"
#include <array>
#include <string>
#include <string_view>

// The fixed numbers of the program, the addresses and keys of its services, and the kind of match that is being set up.
// Times are in seconds.
class Config {
public:
    using eGameSetupType = ::eGameSetupType;

    static constexpr int maxPlayers = 6, maxPlayerCount = 6;
    static constexpr int autoMatchMinPlayers = 4, autoMatchMaxPlayers = 6;
    static constexpr int singlePlayerMinPlayers = 2;
    static constexpr int passAndPlayMinPlayers = 2, passAndPlayMinHumanPlayers = 2;
    static constexpr int playFriendsMinPlayers = 2, playFriendsMinHumanPlayers = 2;
    static constexpr int terravanceMinPlayers = 2, terravanceMinHumanPlayers = 2; // the ranked online mode
    static constexpr int zombiesMinPlayers = 3;

    static constexpr int multiplayerReconnectAttempts = 20;
    static constexpr float multiplayerReconnectTimeInterval = 2.5f;
    static constexpr float multiplayerReconnectAfterRestartTimeValid = 86400;
    static constexpr float lobbyWaitingForHostBeforeClose = 150;
    static constexpr int photonEmptyRoomTimeToLive = 300000; // milliseconds
    static constexpr int photonPlayerTimeToLive = 0;         // milliseconds that the place of a player who left is held
    static constexpr float multiplayerManualClaimWarningTime = 30, multiplayerManualClaimAutomatedTime = 40;
    // By turn time: an inactive player is warned after the first, and played automatically after the second.
    static constexpr std::array<float, 7> multiplayerWarningTimes = {40, 55, 65, 90, 150, 240, 300};
    static constexpr std::array<float, 7> multiplayerAutomateTimes = {55, 70, 80, 105, 165, 255, 315};
    static constexpr float allianceRequestCooldown = 30, attackRequestCooldown = 30, emojiCooldown = 15;
    static constexpr float timeGameSyncTimePassed = 5;
    static constexpr float timeSendOutTouchActivity = 1.5f; // least time between two
    static constexpr int serverTimeout = 30, serverVersion = 1;
    static constexpr int serverUpdateInterval = 10; // of the match record

    static constexpr float blackTintAlpha = 0.8f, blackTintAlphaGame = 0.6f; // behind overlays
    static constexpr float aniTimeTitleWait = 2, aniTimeTitleDelay = 0.25f;
    static constexpr float popupAnnoucementGetReadyWait = 3.8f, popupUnitsReceivedWait = 2, popupPlayerDefeatedWait = 2;
    static constexpr float uiManagerFadeDuration = 0.1f;
    static constexpr float uiMusicPreFadeBufferDuration = 0.7f; // the music fades so long before the screen changes
    static constexpr bool doesMapPanInBackground = true;

    static constexpr bool defaultIsAlliance = true, defaultIsRanked = true;
    static constexpr eDiceRoll defaultDiceRolls = eDiceRoll::BalancedBlitz;
    static constexpr eMaxTroops defaultMaxTroops = eMaxTroops::Unlimited;
    static constexpr ePortals defaultPortals = ePortals::Off;
    static constexpr int cardTerritoryBonus = 2; // units on a traded card's own territory
    // Extra units in the first round, by number of players and then by seat.
    static constexpr std::array<std::array<int, 6>, 7> playerOrderStartingUnitBonus = {{
        {},
        {0},
        {0, 3},
        {0, 0, 1},
        {0, 0, 0, 1},
        {0, 0, 0, 1, 2},
        {0, 0, 0, 1, 2, 3},
    }};
    static constexpr int Progressive_Sequence_Array_Limit = 512;
    static constexpr bool allowChatInSinglePlayer = false;

    static constexpr float adLoadTimeout = 20;
    static constexpr std::string_view adUnitGameStartName = "Level_Start", adUnitGameEndName = "Level_Complete",
                                      adUnitDailyDealName = "DailyDeal";

    static void Init(); // the kind of match is read from the preferences again, the services from their first file

    // The kind of match that is being set up; remembered in the preferences.
    static eGameSetupType setupGameType();
    static void SetSetupGameType(eGameSetupType value);
    static bool SetupIsFriends();
    static bool SetupIsOnline();
    static bool SetupIsJoin();
    static bool SetupIsHost();
    static bool SetupIsLocal();

    // Options that only development builds offer.
    static bool FeatureMaxTroops();
    static bool FeaturePortals();
    static constexpr bool FeatureAIAssistant() { return true; }

    // The services. Their file comes with the program; start-up lets a player's own file replace single lines of it.
    static bool ReadServices(const std::string& path);
    // The server that "--server" names: HOST:PORT/KEY, or "none". Throws a std::invalid_argument for what is neither.
    static void SetServer(const std::string& address);
    static const std::string& ServerUrl(); // ends with "/call/"; the operation's name follows. Empty without a server
    static const std::string& serverKey(); // of its public key, the SHA-256; empty: its certificate is checked instead
    static const std::string& livePhotonAppID();
    static const std::string& stagingPhotonAppID();
    static const std::string& devPhotonAppID();
    static const std::string& ironSourceAppKey();
    static const std::string& appsFlyerDevKey(); // of the service that tells which advertisement brought a player
    static const std::string& appsFlyerAppID();
    static const std::string& facebookAppID();
    static const std::string& facebookClientToken();
    static const std::string& timeServer(); // empty: the device's clock is believed
    static const std::string& cipherKey();  // of preferences, and of calls without a session

    static std::string GetPhotonID(); // for this build's backend

    // Pages outside the game. Each can be empty: then nothing may lead there.
    static const std::string& ZorvUrl();         // the game's web site
    static const std::string& facebookUrl();     // the game's page there
    static const std::string& discordUrl();      // an invitation to the players' server
    static const std::string& fairPlayUrl();     // what gets players suspended
    static const std::string& lostPasswordUrl(); // help for whoever has no e-mail address
    static const std::string& kidSafeUrl();      // the seal of the mobile editions
    static const std::string& qelUrl();          // the makers' web site
    static const std::string& qelTeamUrl();      // who they are
    static const std::string& qelTwitterUrl();
    static const std::string& qelSupportUrl();
    static const std::string& qelReportBug();
    static std::string GetZorvURL(); // in the player's language; all below it is empty with it
    static std::string GetFriendInviteURL(std::string_view playerID);
    static std::string GetGameInviteURL(std::string_view playerID, std::string_view gameShareKey);
    static std::string GetPrivacyPolicyURL();
    static std::string GetHowToPlayURL();
    static std::string GetFAQURL();
    static std::string GetTermsOfUseURL();
    static std::string GetRulesURL();

    // Units for the next set of cards: 4, 6, 8, 10, 12, 15, then 5 more each time.
    static int GetProgressiveCardBonus(int setsTurnedIn, bool firstIndexCantBeZero);
    static const std::array<int, Progressive_Sequence_Array_Limit>& GetCardProgressiveSequence();
    static bool GetHasEnoughPlayers(eGameSetupType gameType, eGameMode gameMode, int playerCount, int humanPlayerCount);
    static int GetMininumHumanCount(int humanCount);
    static bool IsPlayerSlotLocked(eGameSetupType gameType, int index);
};
