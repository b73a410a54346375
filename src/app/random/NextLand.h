#pragma once

class Player;
class Territory;

// Knows on which land somebody presses next who wants to win: all troops go to one front and attack from there, as long
// as they are the stronger ones.
class NextLand {
public:
    static const Territory* Find(); // none when the next phase is better

private:
    static int Worth(const Territory& land, const Player& player, const Territory* chosen);
};
