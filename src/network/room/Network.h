#pragma once
#include "network/room/NetworkAlert.h"
#include "network/room/NetworkBehaviour.h"
#include "network/room/NetworkGame.h"
#include "network/talk/NetworkAlliance.h"
#include "network/talk/NetworkChat.h"

class Player;

// The six channels between the devices of a room, and what their receivers ask before they act.
class Network {
public:
    static void Initialize(); // without any receivers but those of this folder

    static NetworkBehaviour& Common(); // the moves, the start and the end of a match, and its preparation
    static NetworkChat& Chat();
    static NetworkAlliance& Alliance();
    static NetworkBehaviour& Announcement();
    static NetworkAlert& Alert();
    static NetworkGame& Game();

    static bool IsGame();                // a match runs on the game screen
    static bool IsOnlineGame();          // the match is played or prepared online, and this device is in its room
    static bool HasPlayer(int index);    // of that match, on the game screen
    static Player* GetPlayer(int index); // or none
    static Player* GetSeat(int index);   // also while this device shows another screen
    static bool IsDevicePlayer(int index);

    static const RelayCall& Caller(); // who made the call that is being received
    // The turn went on, or somebody came back, a moment ago: a call that doesn't fit in was on its way meanwhile.
    static bool MayCrossNews();
    // This device is back in its match, but hasn't heard yet how it stands: its own moves are of no use to the others.
    static bool IsBehind();
    static void SetIsBehind(bool value);
    // The match is there now, so that calls which the room had kept find their seats: who has quit, for one. Those that
    // this device had heard before it was started again count once more.
    static void HearEarly();

private:
    friend class NetworkBehaviour;
    friend class RoomWatch;
    static void Receive(const RelayCall& call);
    static void Run(const RelayCall& call, bool isAgain = false);
    static void ForgetEarly(); // of another room
    static void ExpectNews();
};
