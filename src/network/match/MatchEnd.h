#pragma once

class Player;

// The end of a match. Whoever finds it tells all; the host closes the match's record, and then everybody sees who won.
class MatchEnd {
public:
    static void Listen();
    static void EndGameWinner(Player& winner); // also of a match on this device alone

private:
    static void OnEndGameWinner(int winner);
    static void OnShowGameEnd(int winner);
    static void SendGameEnd(Player& winner);
    static void RepeatEnd(); // as the new host
    static int _playerWinnerIndex;
};
