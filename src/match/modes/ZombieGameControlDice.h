#pragma once
#include "match/turns/GameControlDice.h"

// In a match with a zombie horde: it fights by other dice.
class ZombieGameControlDice : public GameControlDice {
public:
    using GameControlDice::GameControlDice;
    void GetDiceAugments(const Territory* countryAttack, const Territory* countryDefend, DiceAugment& attackAugment,
                         DiceAugment& defendAugment) const override;
};
