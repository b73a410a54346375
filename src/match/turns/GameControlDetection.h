#pragma once
#include "engine/base/Ref.h"

class Player;

// Notices who, online and against one last person, is far ahead and doesn't finish: both are told, the leader is
// reported and blocked here.
class GameControlDetection {
public:
    void CheckStalling(); // after each deploy phase and at every attack with a single die

private:
    static constexpr float _countriesRatioThreshold = 0.8f; // of the land that the two have
    static constexpr float _unitsRatioThreshold = 4;

    int _stallingWinnerCountriesOwned = 0;
    int _stallingWinnerLastConqueredRounds = 0; // checks in a row without new land
    Ref<Player> _stallingWinner;
};
