#pragma once
#include <string>

class Findings;
class Hand;

// Knows that a number reads the same wherever it is seen, and that the store sells nothing that the player owns.
class NumbersCheck {
public:
    NumbersCheck(Findings& findings, Hand& hand) : _findings(findings), _hand(hand) {}

    void Look(); // when nothing was pressed for some seconds

private:
    static std::string Differing(); // empty when all agree
    void CompareWins();

    Findings& _findings;
    Hand& _hand;
    int _won = 0; // when the server was last asked
};
