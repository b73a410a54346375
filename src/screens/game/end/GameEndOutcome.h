#pragma once
#include "core/settings/GameEnums.h"
#include <string_view>

class Player;

// How a match ended for the players of this device: what is said about it, and what it counts for.
struct GameEndOutcome {
    bool isMatchOver = false; // otherwise they are out, and others play on
    bool isWin = false;       // by a player of this device
    eGameMode mode = eGameMode::WorldDomination;
    bool isHordeWinner = false; // of the match, or over whoever is out
    bool isLandLeft = false;    // that isn't the winner's: some scenarios want less than the whole world

    // Keys of texts. The description's {0} is the winner's name.
    std::string_view TitleKey() const;
    std::string_view DescriptionKey() const;

    void CountAchievements(const Player& player) const; // of whom it is about
};
