#pragma once

// Plays a series of matches between AI players on all processor cores and prints who did best. Nothing of the player's
// own is read or written. The same options give the same report on every machine.
class AIBattles {
public:
    static void Play(); // by the command line; throws what went wrong
};
