#pragma once
#include "engine/base/Ref.h"
#include "match/host/MatchRelay.h"
#include "match/state/GameState.h"

// A match that several devices play together. Each move reaches the others with the board as it stands after it, so
// nobody plays a move again. A person's device makes their moves, the host those of AI players.
class NetworkZorv final : public MatchRelay {
public:
    static void Initialize(); // from now on the rules tell the other devices, and are told

    static void SetSpectator();                                  // the player of this device is out and watches
    static std::string GetPlayerName(std::string_view deviceId); // whose device that is in this match
    static void PlayCharacterAnim(const Player& player, std::string_view type);
    static void SendState();  // also when the others know whose turn it is
    static void TellUntold(); // what this device did while it was behind, unless it took another board since
    // A message's texts become the match, unless this device knows better. The selection can be empty.
    static void TakeState(const std::string& players, const std::string& selection,
                          GameState::Company company = GameState::Company::Keep);
    static void TakeMatch(const std::string& setup, const std::string& players, const std::string& selection);

    bool IsConnected() const override;
    bool IsJoined() const override;
    bool KnowsMatch() const override;
    bool IsHost() const override;
    bool IsAlone() const override;
    std::string Room() const override;
    bool IsInRoom(const Player& player) const override;
    bool IsOwn(const Player& player) const override;
    bool IsCurrentPlayer() const override;
    void BindDevice(Player& player) override;
    void Disconnect() override;
    void Leave(bool forceLeave, bool sendGameLeaveCall) override;
    void OnJoinError(int error) override;
    void SetRoomAvailable() override;
    void SetShareKey(std::string_view key) override;
    void SetIp(std::string_view ip) override;

    void RefreshState() override;
    void RefreshPlayers() override;
    void Deploy(std::span<Territory* const> territories) override;
    void Attack(Territory& from, Territory& to, Player& attacker, Player& defender, int attackerLoss,
                int defenderLoss) override;
    void Fortify(Territory& from, Territory& to, int units) override;
    void CountriesConquered(Player& player) override;
    void UpdateRound(int round) override;
    void NextPhase() override;
    void SyncPlayerTracking(Player& attacker, Player& defender) override;
    void AttackResults(const MatchBattle& battle) override;
    void AttackPreUnitsMoved(Territory& from, Territory& to, int units) override;
    void PlayerTradedCards(const CardTradeResult& result) override;

    void ShowDefeated(Player& player) override;
    void ShowReceivedUnits(Player& player, const UnitHandoutInfo& info) override;
    void Vibrate(Player& player) override;
    void ShowStalling(Player& player) override;
    void ShowSurrender(Player& player) override;
    void TriggerExplosion(const glm::vec3& pos, const glm::vec4& color, bool isBig) override;
    void TriggerExplosionOnCountry(Territory& country, const glm::vec4& color, bool isBig) override;
    void TriggerLabel(const glm::vec3& pos, std::string_view copy, const glm::vec4& color) override;
    void TriggerLabelOnCountry(Territory& country, std::string_view copy, const glm::vec4& color) override;
    void TriggerSelection(std::span<Territory* const> countries) override;
    void TriggerArrows(bool isFlat, std::span<const std::pair<Territory*, Territory*>> pairs) override;
    void UpdateGameStatusTray(int diceCount, bool isBlitz, bool isOpen) override;

    void SyncAutomation(Player& player, bool isAutomated) override;
    void BreakAlliance(Player& player, Player& other, bool isAutomated) override;
    void ClearAlliance(Player& player, Player& other) override;
    void SyncAutomatedBrokenAlliances(Player& player, std::span<Player* const> others) override;
    void WarnAutomatedBrokenAlliances(Player& player, std::span<Player* const> others) override;
    void SyncTime() override;
    void SendActivityTimes() override;
    void CancelOnlineGame(int error) override;
    void ShowTurnedIntoAIMessage(std::span<const std::string> names) override;
    void EndGameWinner(Player* winner) override;
    void SetPause(int player, bool isPaused) override;
    void WhenUpToDate(std::function<void()> then) override;
    void QuitGame(std::function<void()> onConfirmQuit) override;

private:
    static void ListenToMoves();
    static void ListenToNews();
};
