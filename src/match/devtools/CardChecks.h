#pragma once
#include "match/turns/Card.h"
#include <span>
#include <string>
#include <vector>

// What developers ask about the cards of the running game. The answers go to the log.

// Is the deck of this match sound?
class UnitTestCardsOnMap {
public:
    static void GetCards(bool printAllCards = false, bool printDuplicates = true);

    // Cards without land are passed over.
    static bool AnyDuplicateCountries_ByName(std::span<const Card> cards);
    static bool AnyDuplicateCountries_ByReference(std::span<const Card> cards);
    static int NumberOfCardsWithNullCountry(std::span<const Card> cards);                  // wild ones too
    static std::vector<std::string> GetDuplicateCards_ByName(std::span<const Card> cards); // once for each repeat
};

// Has the board land of the same name?
class UnitTestDuplicateCountries {
public:
    static void Check();
};

// What do progressive sets give, one after the other?
class UnitTestProgressiveCardBonus {
public:
    static void Test(int numbersToTest);
};
