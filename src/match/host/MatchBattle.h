#pragma once
#include <string>

class Player;
class Territory;

// One battle, with the units that it began with.
struct MatchBattle {
    int round = 0;
    Player *attacker = nullptr, *defender = nullptr, *winner = nullptr;
    Territory *attackCountry = nullptr, *defendCountry = nullptr;
    int attackUnits = 0, defendUnits = 0, attackLoss = 0, defendLoss = 0;
    std::string defendAugments; // what helped the defender: "(Capital)", "(Wall)"
    bool isDefenderOut = false; // it was the last land
    int cardsSeized = 0;
};
