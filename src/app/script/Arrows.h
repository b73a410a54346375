#pragma once
#include <vector>

class Hand;
class Object;
class Selectable;
class Territory;

// What arrows reach from what has the focus.
class Arrows {
public:
    // Presses them until it has the focus; false when none lead there.
    static bool Steer(Hand& hand, const Object& control);
    static bool Steer(Hand& hand, const Territory& land); // while the board has the focus
    // What the pointer could press, but no arrows lead to.
    static std::vector<const Selectable*> Missed();
};
