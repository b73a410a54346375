#pragma once
#include "core/settings/GameEnums.h"
#include <vector>

class DGame;

// Which games the map list offers, and in which order: what can be played at once comes before what can be had.
class MapPackOrderComparer {
public:
    static std::vector<const DGame*> GetGames(eGameSetupType type); // scenarios for a single player only
    static int Compare(const DGame* x, const DGame* y);             // negative when x comes first

private:
    static int GroupOf(const DGame& game);
};
