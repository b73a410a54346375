/*
 * Adds the IsZombie flag to the dice augments of whichever side the horde owns, after the base has
 * set its own flags, which stay. A null territory adds nothing.
 */
#include "match/modes/ZombieGameControlDice.h"
#include "match/board/Territory.h"

using Qel::Dice::DiceAugment;

void ZombieGameControlDice::GetDiceAugments(const Territory* countryAttack, const Territory* countryDefend,
                                            DiceAugment& attackAugment, DiceAugment& defendAugment) const
{
    GameControlDice::GetDiceAugments(countryAttack, countryDefend, attackAugment, defendAugment);
    if (countryAttack && countryAttack->IsOfHorde()) attackAugment |= DiceAugment::IsZombie;
    if (countryDefend && countryDefend->IsOfHorde()) defendAugment |= DiceAugment::IsZombie;
}
