#pragma once
#include <string>
#include <vector>

class Player;

// The card trades of one seat in the current turn.
struct CardTradeResult {
    Player* player = nullptr;
    int troopsGained = 0;
    std::vector<int> cardTypes;  // Card::PerSet a set
    std::vector<int> cardTroops; // one a set
    std::vector<std::string> bonusTerritories;
    int bonusTroops = 0;
    bool isForced = false;
};
