/*
 * Builds and shuffles the deck, draws from its front and puts cards back further down.
 */
#include "match/turns/Cards.h"
#include "engine/base/Random.h"
#include "engine/base/SeededRandom.h"
#include "match/board/Territory.h"

Cards::Cards(const DMap* map, std::span<Territory* const> territories)
{
    if (!map || territories.empty()) return;
    for (Territory* territory : territories)
        _cards.push_back({Card::CardType(territory->TerritoryInfo()->GetGameCardType()), territory});
    // The two added cards are default ones, hence wild and without territory.
    _cards.resize(_cards.size() + 2);
    Shuffle(_cards);
}

std::optional<Card> Cards::Draw()
{
    if (_cards.empty()) return {};
    Card top = _cards.front();
    _cards.erase(_cards.begin());
    return top;
}

void Cards::Return(const Card& card)
{
    // From four cards on, the top three keep their places.
    int count = Length(), lowest = count > 3 ? 3 : 0;
    int place = count ? Random::Range(lowest, count) : 0;
    _cards.insert(_cards.begin() + place, card);
}
