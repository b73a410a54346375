#pragma once
#include "match/GameManager.h"

// A match as the command line describes it: --map, --seats, --game-mode, --fog, --claim. It stands in for the screens
// that will set up matches.
class NewMatch {
public:
    static void CheckOptions();             // throws for those that can't be
    static void Start(eGameSetupType type); // and goes to its screen

private:
    static GameManager::Seats ReadSeats(eGameSetupType type);
    static void WatchAIPlayers();
};
