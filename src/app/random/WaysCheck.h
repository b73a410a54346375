#pragma once
class Findings;
class Hand;

// Knows that every screen leads on and back: there is always something to press, home can be reached, keys have a
// focus, and a screen looks the same whenever one comes back to it.
class WaysCheck {
public:
    WaysCheck(Findings& findings, Hand& hand);

    void Look(); // when nothing was pressed for some seconds

private:
    Findings& _findings;
    Hand& _hand;
};
