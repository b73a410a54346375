#pragma once
#include "core/values/EnumUtil.h"
#include <string>

class Territory;

// A territory card.
struct Card {
    enum CardType : int { Wild = 0, A = 1, B = 2, C = 3 };
    static constexpr int perSet = 3; // so many are traded together

    CardType type = Wild;
    Territory* territory = nullptr; // none for a wild card

    static std::string GetTypeCopy(int cardType); // as the map's theme calls it

    bool operator==(const Card&) const = default;
};
template <> inline constexpr auto EnumNames<Card::CardType> = std::to_array<EnumName<Card::CardType>>({
    {Card::Wild, "Wild"},
    {Card::A, "A"},
    {Card::B, "B"},
    {Card::C, "C"},
});
