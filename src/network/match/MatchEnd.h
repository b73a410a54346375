#pragma once
#include <functional>

class Player;

// The end of a match. Whoever finds it tells all; the host closes the match's record, and then everybody sees who won.
class MatchEnd {
public:
    static void Listen();
    static void EndGameWinner(Player& winner); // also of a match on this device alone
    // A device that comes back can hear of the end before it knows the last moves. It shows it now, if there was one.
    static bool CatchUp();
    static void Forget();
    // A new board is there. Where it doesn't show the end that was found here, a last move came too late to count: the
    // match goes on, unless the host has ended it.
    static void LookAgain();
    static void TakeBack();           // as if nobody had found the end yet
    static void Show(Player& winner); // as the host tells it, or the record
    static void RepeatEnd();          // as the new host: the others may still wait to see it

private:
    static void OnOthersFoundEnd(int winner);
    static void OnEndGameWinner(int winner);
    static void OnShowGameEnd(int winner);
    static void SendGameEnd(Player& winner);
    static int _playerWinnerIndex;
    static std::function<void()> _heard; // too early
};
