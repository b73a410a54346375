#pragma once

class Player;

// Who still plays, in a match on several devices. The host counts how long the player on turn has done nothing, asks
// whether they are there, and at last lets an AI play for them. It also keeps the turn's clock alike everywhere.
class MatchActivity {
public:
    static void Listen();

    static void PingActivityTouch(); // something was pressed on this device: everybody learns it, now and then
    static void SendInactivityMessage(Player& player, float timeWarning); // the host's
    static void GetActivityTimes();                                       // asks the host for those of all
    static void SendActivityTimes();                                      // the host's
    static void SyncTime();

    static bool inactivityWarningState; // this device's player was asked and hasn't shown up since

private:
    static void OpenWarning(float timeWarning);
    static bool inactivityWarningOpen;
    static double timeLastTouch;
};
