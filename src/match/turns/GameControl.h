#pragma once
#include "core/settings/GameEnums.h"
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "match/board/Territory.h"
#include "match/host/MatchTroopTray.h"
#include "match/players/Player.h"
#include "match/turns/TurnPhase.h"
#include "match/turns/UnitHandoutInfo.h"
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

class GameBattleDiceInfo;
class GameControlCards;
class GameControlDetection;
class GameControlDice;
struct MatchBattle;
namespace Qel::Dice {
class Simulator;
class RoundConfig;
} // namespace Qel::Dice

// The turn and phase engine of one match. Every move of a person or an AI goes through its public actions; they check
// phase, owner and counts, then call a step that the variants override. A refused action changes nothing.
class GameControl : public Referable {
public:
    using eMode = eTurnPhase;
    using ConfirmUnits = MatchTroopTray::ConfirmUnits;
    // How many an AI moves in after it has won this battle.
    using MoveUnitsAI = std::function<int(const Qel::Dice::Simulator& battle)>;
    using OnComplete = std::function<void(bool attackerWon)>;

    explicit GameControl(std::span<Territory* const> countries);
    ~GameControl() override;

    // On every change of phase or player, and after each deploy, move, attack and card trade.
    static Event<> GameStateChanged;
    static constexpr const char* conquestAchievements[] = {"a_conquer5", "a_conquer10", "a_conquer15"}; // within a turn

    eMode mode() const { return _mode; }
    void SetMode(eMode mode);                                // clears the map input and raises the event
    ::Player* player() const { return _player; }             // whose turn it is
    ::Player* formerPlayer() const { return _formerPlayer; } // whose turn it was; none in the first one
    GameControlCards& cards() const { return *_cards; }
    GameControlDice& gameDices() const { return *_gameDices; }
    GameControlDetection& detection() const { return *_detection; }
    // Of the attack that ended last; none if it was refused or has lapsed.
    const GameBattleDiceInfo* LastBattleInfo() const { return _lastBattleInfo.get(); }
    static void OnAttackResults(const MatchBattle& battle); // of a battle on whichever device

    bool isFastForward = false; // of AI turns
    bool isLostHere = false;    // the player of this device is out, and knows it
    double timeStarted = 0;     // game time
    int turnsPassed = 0;
    double timeSinceUserTurn = 0;       // start of this turn's clock
    std::vector<::Player*> playersLost; // in the order of their elimination

    ::Player* devicePlayer() const;
    bool isDevicePlayer() const;
    virtual ::Player* nextPlayer() const;
    ::Player* previousPlayer() const;
    ::Player* firstPlayer() const; // with land; none during the claim
    ::Player* lastPlayer() const;
    int RemainingPlayerCount() const;
    bool isInControl() const;
    int countEmptyCountries() const;
    int countSpareUnits() const;
    bool isSkipUi() const; // an AI in fast-forward: no effects
    double timePassed() const;
    void SetTimePassed(double seconds);
    double timeLeft() const;
    double totalTimePassed() const;

    // The actions.
    bool Claim(Territory* country);
    bool Deploy(Territory* country, int countUnits);
    // Attacks take some frames and always answer while the match lasts: refused ones at once, and one lapses when turn,
    // owners or units have changed before its dice have fallen.
    void Attack(Territory* attackCountry, Territory* defendCountry, int attackDiceCount, OnComplete onComplete,
                ConfirmUnits onConfirmUnitsIfWin, MoveUnitsAI moveUnitsAI = nullptr);
    void Blitz(Territory* attackCountry, Territory* defendCountry, int stopUntil, OnComplete onComplete,
               ConfirmUnits onConfirmUnitsIfWin, MoveUnitsAI moveUnitsAI = nullptr);
    // The same for an AI, as a part of its own routine. A refused one gives no answer.
    Routine BlitzCoroutine(Territory* attackCountry, Territory* defendCountry, int stopUntil, OnComplete onComplete,
                           ConfirmUnits onConfirmUnitsIfWin, MoveUnitsAI moveUnitsAI = nullptr);
    bool AttackUnclaimed(Territory* source, Territory* target, int countUnits);
    bool Fortify(Territory* countryFrom, Territory* countryTo, int countUnits);
    virtual bool Next(bool isAutoSetup);
    virtual void ForceNext(); // the time has run out

    void EnterFastForward();
    void ExitFastForward();
    void AddPlayerLost(::Player& player);
    void ResetPlayersLost() { playersLost.clear(); }
    void Forget(::Player& seat); // it is no seat any more
    void OnGameStateChanged() { GameStateChanged.Raise(); }
    int GetMaximumUnits(const ::Player& player) const; // -1 without a troop cap
    // So many of both territories' units stand on the target from now on.
    void ProcessUnitsAfterAttack(Territory& sourceCountry, Territory& targetCountry, int units);
    // To the player of this device when it is on turn, else to the log.
    void ShowWarning(std::string_view key, const std::vector<std::string>& arguments = {});

    // The steps, in the order of a match.
    virtual AI::Type GetAutomatedBotType() const { return AI::Type::classic; }
    virtual ::Player* GetStartPlayer() const;
    virtual void SetPlayer(::Player* newPlayer, bool startAction);
    virtual void SetupBlockedTerritories();
    virtual void SetupPortalTerritories();
    virtual void StartAutoSetup();
    virtual void SetupPlayerUnits();
    virtual void OnAutoSetupComplete();
    virtual UnitHandoutInfo GetHandoutUnitInfo(::Player& player);
    virtual void StartTurn();
    virtual void GoOn() {} // with the turn of a match that was loaded
    virtual bool CanHaveCards(const ::Player& player) const { return true; }
    virtual bool CanAttack(Territory* attackCountry, Territory* defendCountry);
    virtual void EndTurn(bool isAutoSetup);

protected:
    virtual void SetupTerritories();
    virtual bool ExecuteClaim(Territory& country);
    virtual bool ExecuteDeploy(Territory& country, int countUnits);
    virtual void DefeatedPlayer(::Player& playerAttacking, ::Player& playerDefending);
    virtual bool ExecuteAttackUnclaimed(Territory& source, Territory& target, int countUnits);
    virtual bool ExecuteFortify(Territory& countryFrom, Territory& countryTo, int countUnits);
    virtual bool NextClaim(bool isAutoSetup);
    virtual bool NextDeploy(bool isAutoSetup);
    virtual bool NextCombat(bool isAutoSetup);
    virtual bool NextFortify(bool isAutoSetup);
    virtual void ForceNextClaim();
    virtual void ForceNextDeploy();
    virtual void ForceNextCombat();
    virtual void ForceNextFortify();
    virtual void EndClaim(bool isAutoSetup);
    virtual void HandoutUnits();
    virtual void ForceResolveCardsAndTroops();

    // Parts of the steps that the variants share.
    bool DemandTrade(); // true when it is done: AI players trade at once, people are shown their cards
    void BeginCombat(); // ends the deploy phase
    bool MoveFortifying(Territory& countryFrom, Territory& countryTo, int countUnits);
    void SettleMoves(); // no owned territory stays empty, no move-in stays open
    void EarnCard();    // for the conquests of this turn
    void ForgetConquests();
    void CountTurn();
    void BeginRound(); // if this turn is the first of one
    void ClearHighlights();
    static void AddContinents(UnitHandoutInfo& info, const ::Player& player);
    static int GetStartingOrderBonus(const ::Player& player);

    eMode _mode = eMode::claim;
    ::Player *_player = nullptr, *_formerPlayer = nullptr;
    std::unique_ptr<GameControlCards> _cards;
    std::unique_ptr<GameControlDice> _gameDices;
    std::unique_ptr<GameControlDetection> _detection;
    std::unique_ptr<GameBattleDiceInfo> _lastBattleInfo;

private:
    struct Fight;
    void Refuse(const OnComplete& onComplete);
    Fight NewFight(Territory& from, Territory& to, OnComplete onComplete, ConfirmUnits confirmUnitsOnWin,
                   MoveUnitsAI moveUnitsAI);
    void BeginFight(Fight& fight, int stopUntil, const Qel::Dice::RoundConfig& round);
    Routine FinishFight(Fight fight);
    void OnAttack(const Fight& fight); // applies its result
    void MoveIn(const Fight& fight);   // after a conquest
    bool IsUndisturbed(const Fight& fight) const;
    void ReportFight(const Fight& fight) const;
    void ShowLosses(const Fight& fight) const;
    void TrackFight(const Qel::Dice::Simulator& simulation, ::Player& attacker, ::Player& defender);
    void DemandTradeOfSeized(::Player& player, const std::vector<Card>& cards); // if they are too many now
    bool IsDealFair() const;
    void SpareContinent(const Region& region, TerritoryList& candidates) const;
    ::Player* NextWithLand() const;
};
