#pragma once
#include <cstdint>
#include <string>

// A device comes back to its match: it takes the match as the backend knows it, tells the others that it is there, and
// lets the host tell it the newest moves.
class MatchReturn {
public:
    static void Listen();
    static void Reconnect();               // this device is in the match's room again
    static bool ShowEnd(int64_t winnerID); // of the match that ended meanwhile; false when nobody knows who won

private:
    static void ReconnectHost();
    static void ReconnectPlayer(const std::string& setup, const std::string& players, const std::string& selection);
    static void OnReConnect();
    static void AnnouncePause();
    static void AskForNewest();            // once the match is there as the record has it
    static void CatchUp();                 // this device knows the newest moves, or nobody can tell them
    static void CatchUpIn(double seconds); // unless it has come back once more by then
    static void KnowNewest();
};
