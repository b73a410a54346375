#pragma once
#include <functional>
#include <glm/glm.hpp>
#include <span>
#include <string>
#include <string_view>
#include <utility>

class Player;
class Territory;
struct CardTradeResult;
struct MatchBattle;
struct UnitHandoutInfo;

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
    // The host's, before it moves for somebody: once it knows all that they did. One waits at a time, so that it can be
    // asked again and again.
    virtual void WhenUpToDate(std::function<void()> then) { then(); }
    // Tells the others, then calls back after their answer; offline at once.
    virtual void QuitGame(std::function<void()> onConfirmQuit) { onConfirmQuit(); }
};
