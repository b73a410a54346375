#pragma once
#include "match/GameManager.h"
#include <span>
#include <string>

// The start of a match on several devices. The host deals and sends everybody the match; each device shows it, and each
// person confirms while ten seconds run. Then it begins, with AI players for those who didn't.
class MatchStart {
public:
    static void Listen();

    // The host's, from the screens that choose the players: first the one, as soon as the room is complete, then the
    // other. The room's devices find their seats by device and account.
    static void StartConfirmationPhase();
    static void InitializeGame(GameManager::Seats players);

    // What the countdown in front of the match asks for.
    static void ConfirmInitialInGamePlayer();            // this device shows the match
    static void StartConfirmationCountdown(int seconds); // the host's
    static void ConfirmInGamePlayer();                   // so does its player
    static void EndConfirmationPhase();
    static void LeaveForGames();    // this device takes no part: back to the list of matches
    static void LeaveWithoutLine(); // the same, since there is no match to come back to when the line stands again

    static void CancelOnlineGame(int errorCode);                             // for everybody; the host's
    static void ShowTurnedIntoAIMessage(std::span<const std::string> names); // of who didn't confirm

private:
    static void OnStart(const std::string& setup, const std::string& players, const std::string& selection);
    static void TakeStart(const std::string& setup, const std::string& players, const std::string& selection);
    static void OnCountdown(int seconds, const std::string& deviceId);
    static void OnStartGame(const std::string& deviceId, const std::string& players, const std::string& selection);
    static void OnCancel(const std::string& deviceId, int errorCode);
    static void OnTurnedIntoAI(const std::string& names);
    static void ValidatePlayers();
    static bool ArePlayersConfirmed();
    static void StartOnlineGame(const std::vector<Player*>& inactivePlayers);
    static void SendStartGame();
    static void CancelGame(int errorCode);

    static bool _confirmationHost; // this device was the host when the start began
    static bool _confirmationSent; // the host knows that this device shows the match
    static bool _confirmationCountdownStarted;
};
