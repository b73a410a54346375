#pragma once
#include "core/settings/GameEnums.h"
#include "match/modes/BaseMode.h"
#include "match/players/AI.h"
#include "match/players/Player.h"
#include "match/turns/GameControl.h"
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class DGame;
class DScenario;
class Json;

// Owns the one match that can exist at a time, and the options of the next one.
class GameManager {
public:
    using eGameMode = ::eGameMode;
    using eTurnTime = ::eTurnTime;
    using eMaxTroops = ::eMaxTroops;
    using eDiceRoll = ::eDiceRoll;
    using ePortals = ::ePortals;
    enum class eGameType { Tutorial = -1, SinglePlayer = 0, PassPlay = 1, Friends = 2, Multiplayer = 3, Automatch = 4 };
    enum class eGameStateType { None = 0, OfflineRestore = 1, Scenario = 2 };
    using Seats = std::vector<std::unique_ptr<Player>>;

    static void Init(); // no match, and the defaults of all options

    // The options.
    static eGameMode gameMode;
    static AI::Difficulty botDifficulty;
    static eTurnTime turnTime;
    static bool isAutoSetup;       // territories are dealt
    static bool isFortifyOnce;     // one fortify move ends the turn
    static bool isFixedCardValues; // else progressive
    static bool isFogOfWar, isBlockers, isAlliance, isRanked;
    static int minimumRank, maximumRank;
    static eDiceRoll diceRolls;
    static eMaxTroops maxTroops;
    static ePortals portals;
    static std::string multiplayerVersion;
    static int roundLimit; // of the rapid round mode

    // The match.
    static int currentRound; // -1 before the first one, which is 0
    static bool isProcessingResults, delayedHighlights, hasStarted, hasEnded;
    static eGameStateType gameStateType;
    static std::string gameStateSetup, gameStatePlayers, gameStateSelection; // of an online match
    static std::vector<Player*> players; // the seats in turn order; GameManager owns them
    static GameControl* game();
    static BaseMode* mode();
    static const DGame* gameData; // the custom game or scenario that is played
    template <class T> static T* GetGame() { return dynamic_cast<T*>(game()); }
    template <class T> static T* GetMode() { return dynamic_cast<T*>(mode()); }
    template <class T> static const T* GetGameData() { return dynamic_cast<const T*>(gameData); }

    static bool isPaused();
    static void SetIsPaused(bool value); // stops game time
    static void SetIsCutOff(bool value); // from the other devices: game time stands whoever lifts a pause
    static std::string_view ThemeOverride();
    static bool IsWorldDominationCustom();
    static int PlayerCount() { return int(players.size()); }
    static int HumanPlayerCount(); // seats without an AI
    static int AlivePlayerCount(); // seats with land
    static int SequenceCallID();
    static void SetSequenceCallID(int value); // never lowers it
    static float SequenceGameTime;

    // A new record on the backend, before the match is set up. An empty id gets a new one.
    static void Create(eGameSetupType type, std::function<void()> onSuccess, std::function<void(int)> onError,
                       std::string gameID = {}, bool forceRestart = false);
    // Somebody else's match, which still waits for players or, as for whoever returns, is under way.
    static void Join(int hostType, const std::string& gameID, bool isUnderWay,
                     std::function<void(int, std::string)> onSuccess, std::function<void(int)> onError);
    // A new match on the chosen map. False, and nothing changes, when that can't be played.
    static bool Setup(bool doShuffle, Seats seats);
    static void SetupBasics(std::span<Territory* const> countries, Seats seats); // what every device does
    static void SetSeats(Seats seats); // the former ones are forgotten and freed
    static Seats TakeSeats();          // for another match of the same players; the match goes
    // New seats beside former ones, in this order. The former ones that don't stand in it go.
    static void ArrangeSeats(std::vector<Player*> order, Seats added);
    static void ForgetBoard(); // before the board goes: so do the match and the memories of its seats
    static void InitializeMode();
    static void InitializeControl(std::span<Territory* const> countries);
    static void Start();
    static void GameStarted(); // also for a match that goes on
    static void StartScenario(const DScenario* scenario);
    // Goes on with a match from its text. False, and no match, when the text is refused.
    static bool LoadGameState(std::string_view data, eGameStateType type, bool reorganisePlayers);
    static void ParseGameStatusProgress(const Json& item); // the three texts of an online match, from a reply
    static void SaveGameState(); // of the match that is played offline; nothing without its screen or after its end
    static void SaveOffline();   // the same, and on to the disk; nothing online
    static void ClearGameState();
    static void ClearGame();

    // After every change of the board: ends a match that is over, has the screen refresh itself and forces a card trade
    // that is due.
    static void UpdateState();
    // To be called after everything that can end a match: it ends one that is over.
    static bool CheckGameOver();
    static bool IsGameOver();
    static bool CheckIfPlayerLost(Player* player);
    static void LoseHere(Player& own); // the player of this device is out: told once, and to all
    static void ForgetEnd();           // of the former match, or one that wasn't
    // Leaves the match, online after telling the others. The callback hears whether that was possible.
    static void Quit(bool gotoHome, std::function<void(bool)> callback);
    static void ConfirmQuit(bool gotoHome);
    static std::vector<Player*> GetPlayerRanking(Player* playerWinner = nullptr); // from first to last
    static float GetPlayerRankingScore(const Player* player);

    static int TroopCap(); // of a territory; -1 without one
    static double GetTurnTimeSeconds();
    static void ReorganisePlayers(); // the device's player first
    static std::vector<AI::Persona> GetStartAIPersonas(int aiCount);
    static std::vector<AI::Persona> GetAIPersonaOptions(AI::Difficulty difficulty);
    static void CheckRapidRoundRules(); // in that mode everybody starts with a card
    static void ResetGameAchievements();
    static void ResetPlayers();
    static int GetCurrentRound() { return currentRound; }
    static int GetCurrentTurn(); // the seat on turn, -1 without one

private:
    static void ForceCardTrade();
    static void RefillProfile(); // of the player of this device, after loading
    static void ResetSequence();
    static void TakeScenarioSeat(const DScenario& scenario);

    static Ref<Player> winner; // of the match that has ended
    static std::function<void(bool)> onConfirmQuit;
};
