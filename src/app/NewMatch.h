#pragma once
#include "match/GameManager.h"

// A match as the command line describes it: --map, --seats, --game-mode, --fog, --alliances, --no-turn-time, --claim,
// --devices; or drawn by lot (DrawnMatch): --any-match. Home begins it instead of the screens that set up matches.
class NewMatch {
public:
    static void CheckOptions();             // throws for those that can't be
    static bool Start(eGameSetupType type); // and goes to its screen; false when the player is to choose
    // With --devices: the first button of home hosts a match for so many games, the second one joins it.
    static bool Meet(eGameSetupType type);

private:
    static void SetOptions();
    static void Begin(eGameSetupType type);
    static void StartOnline();
    static GameManager::Seats ReadSeats(eGameSetupType type);
    static void WatchAIPlayers();
};
