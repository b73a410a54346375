#pragma once
#include <string>

class Territory;

// A territory card; three of them make a set.
struct Card {
    enum CardType { Wild = 0, A = 1, B = 2, C = 3 };

    CardType type = Wild;
    Territory* territory = nullptr; // none for a wild card

    const std::string& TypeName() const;
    static std::string GetTypeCopy(int cardType);
};
