#pragma once
#include "match/players/Player.h"
#include <string>
#include <vector>

// One thing that happened in a match, as the battle log tells it.
struct GameLogData {
    enum class LogType { StartTurn = 0, Attack = 1, Fortify = 2, CardTrade = 3, Defeated = 4, Reconnect = 5 };

    int Round = 0; // the first one is 0
    Ref<::Player> Player;
    LogType Type = LogType::StartTurn;
    std::string Message;                  // with tags
    float ItemHeight = 0;                 // of its cell; 0 until it is measured
    std::vector<Ref<::Player>> Witnesses; // only they read it; none: everybody does
};
