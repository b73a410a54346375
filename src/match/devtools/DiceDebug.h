#pragma once
#include "dice/gameRandom/Die.h"
#include <span>
#include <string>

class Territory;

// One round of dice.
struct DiceDebugData {
    int round, unitsAttack, unitsDefend;
    std::vector<int> rollsAttack, rollsDefend;
    int lossAttack, lossDefense;
    bool didWin;
};

// One attack.
struct DiceDebugPackage {
    std::string nameAttacker, nameDefend;
    bool isBotAttacker = false, isBotDenfendant = false;
    std::vector<DiceDebugData> diceDebugData;
};

// Writes down how dice fall in attacks.
class DiceDebug {
public:
    std::vector<DiceDebugPackage> diceDebugPackages;

    void DebugAddPackage(const Territory& countryBase, const Territory& countryTarget); // an attack begins
    // Three dice of the attacker come first, then the defender's.
    void DebugDiceStats(int round, const Territory& countryBase, const Territory& countryTarget, int countDiceAttack,
                        int countDiceDefend, bool didWin, int lossAttack, int lossDefense, std::span<const Die> dices);
};
