#pragma once
#include "match/turns/Card.h"
#include <optional>
#include <span>
#include <vector>

class DMap;

// The deck: a card a territory and two wild ones. The top is the first.
class Cards {
public:
    Cards() = default;
    Cards(const DMap* map, std::span<Territory* const> territories);

    int Length() const { return int(_cards.size()); }
    const std::vector<Card>& Array() const { return _cards; }
    void SetArray(std::vector<Card> cards) { _cards = std::move(cards); }
    std::optional<Card> Draw();
    void Return(const Card& card); // never to the bottom, nor among the next three

private:
    std::vector<Card> _cards;
};
