/*
 * Remembers places in the hand instead of cards, so that equal cards stay distinct. CardsOf turns
 * them back into cards.
 */
#include "screens/game/cards/GameCardSelection.h"
#include <algorithm>

bool GameCardSelection::Toggle(int place)
{
    if (std::erase(_places, place)) return true;
    if (int(_places.size()) >= most) return false;
    _places.push_back(place);
    return true;
}

void GameCardSelection::Choose(std::span<const Card> hand, std::span<const Card> cards)
{
    _places.clear();
    // Places already taken are skipped, so two equal cards get two places. A card that isn't in
    // the hand is left out.
    for (const Card& card : cards)
        for (int place = 0; place < int(hand.size()); ++place)
            if (hand[std::size_t(place)] == card && SlotOf(place) < 0) {
                _places.push_back(place);
                break;
            }
}

int GameCardSelection::SlotOf(int place) const
{
    auto found = std::ranges::find(_places, place);
    return found == _places.end() ? -1 : int(found - _places.begin());
}

std::vector<Card> GameCardSelection::CardsOf(std::span<const Card> hand) const
{
    std::vector<Card> cards;
    for (int place : _places)
        if (place < int(hand.size())) cards.push_back(hand[std::size_t(place)]);
    // Anything but a full set counts as none.
    if (int(cards.size()) != most) cards.clear();
    return cards;
}
