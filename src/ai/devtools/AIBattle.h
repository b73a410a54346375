#pragma once
#include "ai/devtools/AIBattleResult.h"
#include "match/GameManager.h"

// Matches between AI players that nobody watches: no pauses, no waiting. The same seed and number always give the same
// match. Map, mode and rules are those that MapManager and GameManager hold.
class AIBattle {
public:
    struct Seat {
        AI::Difficulty difficulty = AI::Difficulty::medium;
        AI::Persona persona = AI::Persona::none; // one that suits the difficulty
        bool isPerson = false;                   // who does in a battle what the assistant says
    };

    std::vector<Seat> seats;    // among zombies the last one is the horde; in Speedy the first one is a person
    bool isRandomOrder = false; // else the first seat begins
    uint64_t seed = 1;

    static void Init();                   // no screens, and all options as at the start
    AIBattleResult Play(int index) const; // ranked as they stand when nobody wins

private:
    GameManager::Seats CreateSeats() const;
};
