#pragma once
#include "ui/screens/PresenceHost.h"

class SeatList;

// What the screens between home and a match share.
class SetupScreens {
public:
    static void ShowRichPresence(); // what kind of match is created
    static Presence GetLobbyPresence(const SeatList& seats, const std::string& shareKey); // or about to start
    static void ShowBoard();                               // the chosen map without a match, and a slow flight over it
    static void FocusNext();                               // on TVs, where everything is chosen already
    static void OnErrorCreateServerSession(int errorCode); // the match has no record: back, and the player is told
};
