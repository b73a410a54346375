#pragma once
#include "match/board/MapInfo.h"
#include "match/devtools/DebugCoreScreen.h"
#include "match/players/PlayerSelectInfo.h"
#include "match/turns/CardTradeResult.h"
#include "match/turns/TurnPhase.h"
#include "match/turns/UnitHandoutInfo.h"
#include <functional>
#include <glm/glm.hpp>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Player;
class Territory;
struct Card;

// The groups of what the rules tell the world. Each does nothing by default; the module that shows, sends or counts it
// derives from the group and registers itself with MatchHost.

// The game screen.
class MatchScreen {
public:
    virtual ~MatchScreen() = default;
    // Shows the match as it is now; GameManager::UpdateState asks for it. False when it isn't the moment to force a
    // card trade.
    virtual bool Refresh() { return true; }
    virtual bool IsCurrent() const { return true; }
    virtual bool InGameScreen() const { return IsCurrent(); } // or the screen of the end is
    virtual void Open() {}                                    // for a match that was loaded
    virtual void CloseAllUI() {}                              // the match goes
    virtual void CloseForTimeOut() {} // whatever the player had open when the time ran out; the camera returns
    virtual void CloseAttackUI() {}
    virtual void HideTroopPieces() {}
    virtual bool IsAttackerLeft() const { return true; }
    virtual void OpenCardsTray(double delay) {} // unless it is open
    virtual void ClearCardSelection() {}        // and closes the trays
    virtual void CloseReport() {}
    virtual void SetTurn(Player& player) {}
    virtual void SetPlayerDefeated(Player& player) {}
    virtual void SetupWinner(Player& player) {}
    virtual void SetupLost(Player& player) {}
    virtual void SetPause(Player& player, bool isPaused) {}  // by that player, maybe on another device
    virtual Player* PausedPlayer() const { return nullptr; } // who did, while it is
    virtual void CloseForResults() {}                        // the match has ended, its results are still counted
    // Asks whether the player is still there, until something is pressed.
    virtual void OpenInactivityWarning(double seconds) {}
    virtual void CloseInactivityWarning() {}
    virtual void OpenHome() {}
    virtual std::string StateName() const { return {}; } // of the screen that is shown
    virtual void ReturnFocus() {}
};

// Announcements in the middle of the screen, one after the other.
class MatchAnnouncements {
public:
    enum class Type { getReady, nextPlayer, defeated, cardsReceived, cardsSeized, cardsSeizedLimit, unitsReceived };
    virtual ~MatchAnnouncements() = default;
    virtual void Open(Type type, Player* player, std::span<const Card> cards = {}, int countCards = 0,
                      const UnitHandoutInfo* units = nullptr)
    {
    }
    virtual void AddQueue(Type type, Player* player, std::span<const Card> cards = {}, int countCards = 0) {}
    virtual void CheckQueue() {} // opens the next one, if nothing is in its way
    virtual void Freeze() {}
    virtual void Reset() {}
    virtual bool IsGettingReady() const { return false; } // the match hasn't begun, its greeting is shown
    // An online match begins when its players have confirmed that they are there.
    virtual bool IsWaitingForPlayers() const { return false; }
    virtual int ConfirmationCountdown() const { return 0; } // seconds left
    virtual void StartGetReadyCountdown(int seconds) {}     // once
    virtual bool GameStarted() const { return false; }      // for this device
    virtual void ReadyForGame() {}
    virtual void ShowCardsTraded(const CardTradeResult& trade) {} // by an AI
    // On every device.
    virtual void ShowPhaseChange(Player* player, eTurnPhase phase) {}
    virtual void ShowCapitalSelect(Player* player) {}
    virtual void ShowCapitalActive() {}
    virtual void ShowCapitalInactive() {}
    virtual void ShowZombieOutbreak(std::span<Territory* const> territories, std::span<Player* const> players,
                                    Player* zombie)
    {
    }
};

template <> inline constexpr auto EnumNames<MatchAnnouncements::Type> = NamesInOrder<MatchAnnouncements::Type>(
    {"getReady", "nextPlayer", "defeated", "cardsReceived", "cardsSeized", "cardsSeizedLimit", "unitsReceived"});

// What happens on the map itself: selection, labels, explosions, arrows.
class MatchMapFeedback {
public:
    virtual ~MatchMapFeedback() = default;
    virtual int SelectionCount() const { return 0; }
    virtual void ClearInput() {}
    virtual void ClearSelection() {} // also on the other devices
    virtual void Select(std::span<Territory* const> territories) {}
    virtual void ShowLabel(Territory& territory, std::string_view text, const glm::vec4& color, double delay = 0) {}
    virtual void ShowExplosion(Territory& territory, const glm::vec4& color, bool isBig = false) {}
    virtual void ShowArrowsFortify(Territory& from, Territory& to, bool isFlat = false) {}
    virtual void OnUpdate() {} // continents, blockers and portals changed
    virtual void OnRegionOverlay(bool isShown) {}
    virtual void Show() {} // the chosen map
    // The key of its text, where the theme has its own.
    virtual std::string CardFigureName(int cardType) const { return {}; }
};

// The picker for a count of units.
class MatchTroopTray {
public:
    using ConfirmUnits = std::function<void(int countUnits, std::span<Territory* const> countries, bool autoExecuted)>;
    virtual ~MatchTroopTray() = default;
    virtual bool IsOpen() const { return false; }
    virtual void ForceClose() {}
    virtual void Clear() {}
    virtual void SetArguments(Player& attacker, Player& defender, int attackerLoss, int defenderLoss) {}
    // After a conquest: how many move in. The move of all is already applied; without a picker it stays at that.
    virtual void Register(int minimum, int maximum, ConfirmUnits confirm, Territory& from, Territory& to);
};

// Messages to the player, by the key of their text.
class MatchPopups {
public:
    virtual ~MatchPopups() = default;
    virtual void ShowError(std::string_view key, std::span<const std::string> arguments) {}
    virtual void ShowTutorial(std::string_view step, double delay = 0) {}
    virtual bool HasSeenTutorial(std::string_view step) const { return true; }
    virtual void ResetTutorial() {}
    virtual void HideTutorial() {}
    virtual void ShowSpinner(std::string_view key) {} // until it is hidden
    virtual void HideSpinner() {}
};

// One battle, with the units that it began with.
struct MatchBattle {
    int round = 0;
    Player *attacker = nullptr, *defender = nullptr, *winner = nullptr;
    Territory *attackCountry = nullptr, *defendCountry = nullptr;
    int attackUnits = 0, defendUnits = 0, attackLoss = 0, defendLoss = 0;
    std::string defendAugments; // what helped the defender: "(Capital)", "(Wall)"
    bool isDefenderOut = false; // it was the last land
    int cardsSeized = 0;
};

// Sends the moves to the other devices of an online match. Offline there is nobody, and this device is the host.
class MatchRelay {
public:
    virtual ~MatchRelay() = default;
    virtual bool IsConnected() const { return false; }
    virtual bool IsJoined() const { return false; }
    virtual bool KnowsMatch() const { return IsJoined(); } // not while it comes back to it
    virtual bool IsHost() const { return true; }
    virtual bool IsAlone() const { return false; } // the last one in the room
    virtual std::string Room() const { return {}; }
    virtual bool IsInRoom(const Player& player) const { return false; }
    virtual bool IsOwn(const Player& player) const { return false; } // this client's network player
    virtual bool IsCurrentPlayer() const { return false; } // this device makes the moves of the player on turn
    // Gives the seat the network player of its device, if that is in the room.
    virtual void BindDevice(Player& player) {}
    virtual void Disconnect() {}
    virtual void Leave(bool forceLeave, bool sendGameLeaveCall) {}
    virtual void NextPhase() {}
    virtual void RefreshState() {}
    virtual void RefreshPlayers() {}
    virtual void Deploy(std::span<Territory* const> territories) {}
    virtual void Attack(Territory& from, Territory& to, Player& attacker, Player& defender, int attackerLoss,
                        int defenderLoss)
    {
    }
    virtual void Fortify(Territory& from, Territory& to, int units) {}
    virtual void CountriesConquered(Player& player) {}
    virtual void UpdateRound(int round) {}
    virtual void ShowReceivedUnits(Player& player, const UnitHandoutInfo& info) {}
    virtual void SyncPlayerTracking(Player& attacker, Player& defender) {}
    virtual void SyncTime() {}
    virtual void Vibrate(Player& player) {}
    virtual void PlayerTradedCards(const CardTradeResult& result) {}
    virtual void SyncAutomation(Player& player, bool isAutomated) {}
    virtual void BreakAlliance(Player& player, Player& other, bool isAutomated) {}
    virtual void ClearAlliance(Player& player, Player& other) {}
    virtual void SyncAutomatedBrokenAlliances(Player& player, std::span<Player* const> others) {}
    virtual void WarnAutomatedBrokenAlliances(Player& player, std::span<Player* const> others) {}
    virtual void ShowStalling(Player& player) {}
    virtual void ShowSurrender(Player& player) {}
    virtual void EndGameWinner(Player* winner) {}
    virtual void ShowDefeated(Player& player) {}
    virtual void SetPause(int player, bool isPaused) {} // by the player of that seat
    // What the match record on the backend has for the room.
    virtual void OnJoinError(int error) {}
    virtual void SetRoomAvailable() {} // it can be joined from now on
    virtual void SetShareKey(std::string_view key) {}
    virtual void SetIp(std::string_view ip) {} // of the host: games of the same address are local
    virtual void CancelOnlineGame(int error) {}
    virtual void ShowTurnedIntoAIMessage(std::span<const std::string> names) {} // of players who didn't come
    virtual void SendActivityTimes() {}
    // What the player on turn does on the board before a move, for the others to watch.
    virtual void TriggerExplosion(const glm::vec3& pos, const glm::vec4& color, bool isBig) {}
    virtual void TriggerExplosionOnCountry(Territory& country, const glm::vec4& color, bool isBig) {}
    virtual void TriggerLabel(const glm::vec3& pos, std::string_view copy, const glm::vec4& color) {}
    virtual void TriggerLabelOnCountry(Territory& country, std::string_view copy, const glm::vec4& color) {}
    virtual void TriggerSelection(std::span<Territory* const> countries) {}
    virtual void TriggerArrows(bool isFlat, std::span<const std::pair<Territory*, Territory*>> pairs) {}
    virtual void UpdateGameStatusTray(int diceCount, bool isBlitz, bool isOpen) {}
    virtual void AttackPreUnitsMoved(Territory& from, Territory& to, int units) {}
    virtual void AttackResults(const MatchBattle& battle); // every device logs them, also when there is only one
    // Tells the others, then calls back after their answer; offline at once.
    virtual void QuitGame(std::function<void()> onConfirmQuit) { onConfirmQuit(); }
};

// What happened in the match, on every device.
class MatchBattleLog {
public:
    virtual ~MatchBattleLog() = default;
    virtual void AddStartTurn(int round, Player& player) {}
    virtual void AddBattle(const MatchBattle& battle) {}
    virtual void AddFortify(int round, Territory& from, Territory& to, int units) {}
    virtual void AddCardTraded(int round, const CardTradeResult& trade) {} // all sets of one go
    virtual void AddReconnected() {}                                       // this device
};

// The progress of achievements, by their ids.
class MatchAchievements {
public:
    virtual ~MatchAchievements() = default;
    virtual void Increment(std::string_view id, int by = 1) {}
    virtual void SetValue(std::string_view id, int value) {}                  // also downwards
    virtual void AddUniqueItem(std::string_view id, std::string_view item) {} // counts different ones
    virtual void AddItem(std::string_view id, std::string_view item) {}       // counts how often this one came
};

class MatchAnalytics {
public:
    struct Battle {
        bool isBalanced, attackerWins;
        int attackerStart, attackerEnd, attackerDice, defenderStart, defenderEnd, defenderDice, defenderFavour;
    };
    using Parameters = std::vector<std::pair<std::string_view, std::string>>;
    virtual ~MatchAnalytics() = default;
    virtual bool IsAvailable() const { return false; }
    virtual void SendEvent(std::string_view name) {}
    virtual void SendEvent(std::string_view name, const Parameters& parameters) {}
    virtual void SendBattle(const Battle& battle) {}
};

class MatchSound {
public:
    virtual ~MatchSound() = default;
    virtual void Play(std::string_view cue) {}
    virtual void Stop(std::string_view cue) {}
};

// Who plays on this device, and how they like things shown.
class MatchAccount {
public:
    virtual ~MatchAccount() = default;
    virtual int64_t UserID() const { return 0; }
    virtual std::string DisplayName() const { return {}; }
    virtual eLanguage Language() const { return eLanguage::en; }
    virtual ::ColorblindMode ColorblindMode() const { return ::ColorblindMode::None; }
    virtual float ColorblindIntensity() const { return 1; }
    virtual bool IsOffensiveName(std::string_view name) const { return false; }
    virtual void FillProfile(PhotonUser& seat) const {} // the seat is this player's; its colour stays
    virtual std::vector<std::string> AvailableColorIDs() const { return {}; }
    virtual std::string ColorID() const { return {}; } // the chosen one
    virtual int LifetimeDiceRolls(int face) const { return 0; }
    virtual void AddBlockedUser(int32_t userID) {}
    virtual void SetWonLastGame(bool isWon) {}
};

// Switches of development builds.
struct MatchDebug {
    bool isAIBattle = DebugCoreScreen::IsAIBattle;      // AI players go on without people
    int aiBattleCount = DebugCoreScreen::AIBattleCount; // battles remaining
    bool slowerFastForward = DebugCoreScreen::SlowerFastForward;
    bool isZombieAlwaysOutbreak = DebugCoreScreen::IsZombieAlwaysOutbreak;
};

// The match record on the backend. Without a backend every creation succeeds at once.
class MatchSession {
public:
    virtual ~MatchSession() = default;
    std::string gameID; // empty without a record
    bool isJoined = false, isStarted = false, isEnded = false;
    virtual void Create(int gameType, const std::string& gameID, std::function<void()> onSuccess,
                        std::function<void(int)> onError, bool forceRestart)
    {
        onSuccess();
    }
    // A match that is under way has its record already: this device returns to it.
    virtual void Join(int hostType, const std::string& gameID, bool isUnderWay,
                      std::function<void(int, std::string)> onSuccess, std::function<void(int)> onError)
    {
        onSuccess(hostType, gameID);
    }
    virtual void Start(bool forceStart, std::span<Player* const> inactivePlayers = {}) {} // AI players took over these
    virtual void Update() {}
    virtual void End(std::span<Player* const> ranking, Player* winner) {}
    virtual void Leave() {}
    virtual void ChangeHost() {} // this device has become the room's host
    virtual void ReConnected() {}
    virtual void HandleError(int errorCode, bool isHost) {} // tells the player why a match can't be played
    // A player to the operators, with the match as it stands.
    virtual void Report(Player& player, int reason, std::string_view details, std::function<void(int error)> then = {})
    {
    }
};

// The seats of an online match while they are being chosen.
class MatchLobby {
public:
    virtual ~MatchLobby() = default;
    virtual std::vector<std::unique_ptr<PlayerSelectInfo>>* Slots() { return nullptr; } // none on any other screen
};

// Where the rules find the groups. Setting none gives back the one that does nothing.
class MatchHost {
public:
    static void Init(); // all defaults

    static MatchScreen& Screen();
    static MatchAnnouncements& Announcements();
    static MatchMapFeedback& MapFeedback();
    static MatchTroopTray& TroopTray();
    static MatchPopups& Popups();
    static MatchRelay& Relay();
    static MatchBattleLog& BattleLog();
    static MatchAchievements& Achievements();
    static MatchAnalytics& Analytics();
    static MatchSound& Sound();
    static MatchAccount& Account();
    static MatchSession& Session();
    static MatchLobby& Lobby();
    static MatchDebug debug;

    static void Set(MatchScreen* group);
    static void Set(MatchAnnouncements* group);
    static void Set(MatchMapFeedback* group);
    static void Set(MatchTroopTray* group);
    static void Set(MatchPopups* group);
    static void Set(MatchRelay* group);
    static void Set(MatchBattleLog* group);
    static void Set(MatchAchievements* group);
    static void Set(MatchAnalytics* group);
    static void Set(MatchSound* group);
    static void Set(MatchAccount* group);
    static void Set(MatchSession* group);
    static void Set(MatchLobby* group);
};
