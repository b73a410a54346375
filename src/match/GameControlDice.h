#pragma once

// The way from the match to the dice.
class GameControlDice {
public:
    virtual ~GameControlDice() = default;
};
