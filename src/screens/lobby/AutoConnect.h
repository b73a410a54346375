#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "network/room/MultiplayerAutoConnectInfo.h"
#include "ui/screens/BaseScreen.h"

// Brings this device into the lobby, and from there into the one room that a screen wants to join: after an invitation,
// or to come back to a match. It looks four times a second what is to be done next, until the screen is left.
class AutoConnect {
public:
    using eState = BaseScreen::eState;

    static void Listen(); // once

    // The screen needn't be shown yet.
    static void Setup(eState screen, const std::string& gameID, bool isFriendInvite, bool isRejoining);
    static void SetupByShareKey(eState screen, const std::string& shareKey);
    static void SetupBySteamLobbyID(eState screen, uint64_t steamLobbyID);
    static void Check();      // begins to look, if nobody does
    static bool IsOnTheWay(); // a match is being joined, or was: this is no moment for questions

    static Event<> OnTimedOut; // a match that was being played can't be reached

private:
    static Routine Update();
    static bool Look(); // false when there is nothing more to do
    static bool FindRoom(const MultiplayerAutoConnectInfo& target);
    static bool ShowSpinner(const MultiplayerAutoConnectInfo& target); // false when it takes too long
    static void Exit(bool keepsSpinner);
};
