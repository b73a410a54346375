#pragma once
#include "match/turns/GameControlCards.h"

// In a match with a zombie horde: it gains units on the land of its own whose cards others trade.
class ZombieGameControlCards : public GameControlCards {
public:
    using GameControlCards::GameControlCards;
    bool TradeCards(std::vector<Card> cards) override;
};
