#pragma once
#include "match/turns/Card.h"
#include <span>
#include <vector>

// The cards that are chosen to be traded, by their places in the hand, in the order in which they were picked.
class GameCardSelection {
public:
    static constexpr int most = Card::perSet;

    bool Toggle(int place); // false, and nothing changes, when there is no room for another one
    void Choose(std::span<const Card> hand, std::span<const Card> cards); // each where it stands first
    void Clear() { _places.clear(); }

    const std::vector<int>& Places() const { return _places; }
    int SlotOf(int place) const; // -1 when it isn't chosen
    // A set, or none when so many aren't chosen or the hand has become smaller.
    std::vector<Card> CardsOf(std::span<const Card> hand) const;

private:
    std::vector<int> _places;
};
