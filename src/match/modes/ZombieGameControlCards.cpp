/*
 * Once the base accepts a trade, adds two units for each traded card whose territory the horde
 * owns.
 */
#include "match/modes/ZombieGameControlCards.h"
#include "match/board/Territory.h"

bool ZombieGameControlCards::TradeCards(std::vector<Card> cards)
{
    constexpr int hordeUnits = 2;
    if (!GameControlCards::TradeCards(cards)) return false;
    for (const Card& card : cards)
        if (card.territory && card.territory->IsOfHorde())
            card.territory->SetUnits(card.territory->Units() + hordeUnits);
    return true;
}
