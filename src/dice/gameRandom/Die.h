#pragma once
#include "dice/gameRandom/ZorvRandom.h"
#include <vector>

// A die that remembers its last roll: 0 for a one.
class Die {
public:
    int LastRoll() const { return lastRoll; }
    int Roll() { return lastRoll = ZorvRandom::GetInt(0, 6); }
    // Without so many of the lowest and of the highest faces.
    int Roll(int startOffset, int endOffset) { return lastRoll = ZorvRandom::GetInt(startOffset, 6 - endOffset); }
    int Roll(const std::vector<int>& rolls) { return lastRoll = ZorvRandom::GetElement(rolls); } // one of these

private:
    int lastRoll = 0;
};
