#pragma once
#include "match/GameManager.h"

// A match as the command line describes it: --map, --seats, --game-mode, --fog, --claim. It stands in for the screens
// that will set up matches.
class NewMatch {
public:
    static void Start(eGameSetupType type); // and goes to its screen; throws for options that can't be

private:
    static GameManager::Seats ReadSeats(eGameSetupType type);
    static void WatchAIPlayers();
};
