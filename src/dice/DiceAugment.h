#pragma once

namespace Qel::Dice {

// What the board changes about a round of dice, for one side. Several add up.
enum class DiceAugment {
    None = 0,
    OnCapital = 2,    // a defender throws one die more
    IsBehindWall = 4, // a defender throws one die more
    IsZombie = 8,     // an attacker throws one die less, a defender loses draws
};

constexpr DiceAugment operator|(DiceAugment a, DiceAugment b)
{
    return DiceAugment(int(a) | int(b));
}

constexpr DiceAugment& operator|=(DiceAugment& a, DiceAugment b)
{
    return a = a | b;
}

constexpr bool Has(DiceAugment augments, DiceAugment one)
{
    return int(augments) & int(one);
}

} // namespace Qel::Dice
