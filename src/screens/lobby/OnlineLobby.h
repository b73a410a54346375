#pragma once
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "match/GameManager.h"
#include <string>

class PlayerSelectScreen;
struct RelayCall;

// The seats of an online match while it is set up. The host gives newcomers a seat, frees those of players who have
// left and tells all devices of the room; the others show that, and only choose their own colour.
class OnlineLobby {
public:
    explicit OnlineLobby(PlayerSelectScreen& screen) : _screen(screen) {}

    void Listen(); // once
    void Enter();  // the seat screen
    void Exit();

    void OnUpdatePlayers();                            // after whatever happened in the room
    void UpdateRoom() const;                           // as many places as there are seats for people; the host's
    void Lobby_Update() const;                         // tells the others the seats, or the own colour
    static void Lobby_Kick(const std::string& device); // the host's
    static int CountFriends(); // in the match that this player holds open for them, also the player; 0 without one

    void OnBackButtonPressed();
    void SetupOnlineGame(GameManager::Seats players); // the host starts the match
    bool IsStarting() const { return _isStarting; }

private:
    void TakeSeats(const RelayCall& sender, const std::string& lobbyText);
    static void OnKick(const std::string& device);
    void RemoveSurplus();
    void SeatNewcomers();
    void LeaveGame();
    void WaitForHost_Start();
    void WaitForHost_Stop();
    Routine IWaitForHostCheck();
    bool CheckHost(); // false when the wait is over
    static Routine SetupOnlineGameInternal(OnlineLobby& lobby, GameManager::Seats players);

    PlayerSelectScreen& _screen;
    std::string _early; // the host's seats, when they came before the screen stood
    RoutineHandle _waitingForHost, _start;
    double timeWaitForHost = 0;
    bool waitForHostShownInfoPopup = false, _isStarting = false;
    Tween delayedLeaveTween;
};
