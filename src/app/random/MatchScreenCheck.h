#pragma once
#include <string>

class Findings;
class Hand;

// Knows what fits together on the match screen once nothing moves any more: a tray or what stands for it, titles and
// hints where they belong, no arrows without a battle.
class MatchScreenCheck {
public:
    MatchScreenCheck(Findings& findings, Hand& hand);

    void StartRest(); // nothing is pressed from here on
    void Look();      // some seconds later

    void WantToGoOn(); // before each press on land by somebody who goes on with the turn: it must come to something

private:
    Findings& _findings;
    Hand& _hand;
    bool _wasPaused = false; // when the rest began
    std::string _standing;   // of the match
    int _pressed = 0;        // since it changed
};
