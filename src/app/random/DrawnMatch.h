#pragma once
#include "core/settings/GameEnums.h"
#include <string>

// Matches by lot (--any-match), for players who press at random: whatever set-up can choose, and scenarios. NewMatch
// begins them like those that the command line describes.
class DrawnMatch {
public:
    static inline bool isWhole = false; // from its beginning, for somebody who plays to the end

    static bool IsWanted();

    // Now and then, each instead of what follows.
    static bool LeaveChoice(eGameSetupType type); // to the player, on the screens that set up matches
    static bool StartScenario(eGameSetupType type);

    static void SetOptions();
    static std::string Seats(eGameSetupType type); // as --seats names them
    // Half of the matches, between devices all, go on as after many rounds, to where few come who press at random: one
    // player is about to win, and all have cards.
    static void SkipRounds();
};
