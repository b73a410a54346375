#pragma once
#include "match/players/AI.h"
#include <string>

class Player;

// Matches between AI players that a developer watches: the same players meet again and again, as fast as they can.
class AIBattleSeries {
public:
    // Who plays for the person at this device.
    static AI::Difficulty mainPlayerDifficulty;
    static AI::Persona mainPlayerPersona;

    static void Start(int battles); // with the next match that is played
    static bool IsOn();
    static void OnMatchOpened();               // its screen has come up
    static bool ProcessBattle(Player* winner); // the match is over; says whether another one follows
    static const std::string& resultsOutput(); // of the last match, after the series of all; rich text
};
